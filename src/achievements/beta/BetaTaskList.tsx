import { Check, CircleCheck, ListTodo } from "lucide-react";
import type { ReactNode } from "react";
import { useLanguage } from "#/i18n/context";
import { pick } from "#/lib/text";
import { classNames } from "#/ui/classNames";
import { useBetaTester } from "./context";
import { Section } from "./Section";
import { TASK_DESCRIPTIONS } from "./taskDescriptions";
import type { BetaTesterTask } from "./tasks";
import { BETA_MODAL_TEXTS, countPoints } from "./texts";

interface BetaTaskListProps {
  tasks: readonly BetaTesterTask[];
  showsCompleted: boolean;
  onToggleCompleted: () => void;
}

/** What is still to do, and below it, folded, what is done. */
export function BetaTaskList({ tasks, showsCompleted, onToggleCompleted }: BetaTaskListProps) {
  const texts = pick(useLanguage().lang, BETA_MODAL_TEXTS);
  const { completedTasks } = useBetaTester();
  const completed = tasks.filter(({ id }) => completedTasks.includes(id));
  const pending = tasks.filter((task) => !completed.includes(task));
  return (
    <>
      {pending.length > 0 && (
        <section className="mt-5">
          <h3 className="flex items-center gap-2 font-semibold">
            <ListTodo className="size-5 text-accent-text" aria-hidden="true" />
            {texts.pendingTasksTitle} ({pending.length})
          </h3>
          <ul className="mt-3 flex flex-col gap-2.5">
            {pending.map((task) => (
              <PendingTask key={task.id} task={task} />
            ))}
          </ul>
        </section>
      )}
      {completed.length > 0 && (
        <Section
          icon={<CircleCheck className="size-5 text-success" aria-hidden="true" />}
          title={`${texts.completedTasksTitle} (${completed.length})`}
          isOpen={showsCompleted}
          onToggle={onToggleCompleted}
        >
          <ul className="flex flex-col gap-2.5">
            {completed.map((task) => (
              <li key={task.id} className="beta-task beta-task--done">
                <Check className="mt-0.5 size-5 shrink-0 text-success" aria-hidden="true" />
                <TaskWords task={task} sign="+" />
              </li>
            ))}
          </ul>
        </Section>
      )}
    </>
  );
}

function PendingTask({ task }: { task: BetaTesterTask }) {
  const { lang } = useLanguage();
  const texts = pick(lang, BETA_MODAL_TEXTS);
  const { markTaskCompleted } = useBetaTester();
  const isByHand = Boolean(task.manualCheck);
  const finish = () => markTaskCompleted(task.id);
  return (
    <li className={classNames("beta-task", isByHand && "beta-task--by-hand")}>
      {isByHand ? (
        // The named button beside the title does the same.
        <button
          type="button"
          tabIndex={-1}
          aria-hidden="true"
          onClick={finish}
          className="beta-task__ring beta-task__ring--live"
        />
      ) : (
        <span className="beta-task__ring" />
      )}
      <TaskWords task={task} note={isByHand ? texts.manualTask : texts.automaticTask}>
        {isByHand && (
          <button
            type="button"
            aria-label={`${texts.done}: ${pick(lang, task.title)}`}
            onClick={finish}
            className="beta-task__done"
          >
            ✓ {texts.done}
          </button>
        )}
      </TaskWords>
    </li>
  );
}

interface TaskWordsProps {
  task: BetaTesterTask;
  sign?: string;
  note?: string;
  children?: ReactNode;
}

function TaskWords({ task, sign = "", note, children }: TaskWordsProps) {
  const { lang } = useLanguage();
  return (
    <div className="min-w-0 grow">
      <div className="flex flex-wrap items-center gap-x-2.5 gap-y-1">
        <h4 className="font-semibold wrap-anywhere">{pick(lang, task.title)}</h4>
        <span className="beta-task__points">
          {sign}
          {countPoints(lang, task.points)}
        </span>
        {children}
      </div>
      <p className="mt-1 text-label text-text-secondary">{pick(lang, TASK_DESCRIPTIONS[task.id])}</p>
      {note && <p className="mt-1 text-small text-text-secondary">{note}</p>}
    </div>
  );
}
