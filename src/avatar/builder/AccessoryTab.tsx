import { useLanguage } from "#/i18n/context";
import { classNames } from "#/ui/classNames";
import type { AccessoryId } from "../accessories";
import { type AccessoryRow, accessoryRows, sayText, type Wearer } from "./accessoryRows";
import { lineStyle, rowStyle } from "./rowLook";

interface AccessoryTabProps extends Wearer {
  onChange: (key: AccessoryId, isOn: boolean) => void;
}

export function AccessoryTab({ onChange, ...wearer }: AccessoryTabProps) {
  return (
    <ul className="grid grid-cols-1 gap-2.5">
      {accessoryRows(wearer).map((row) => (
        <li key={row.key}>
          <Row
            row={row}
            isOn={wearer.config.accessories[row.key] === true}
            onChange={(isOn) => onChange(row.key, isOn)}
          />
        </li>
      ))}
    </ul>
  );
}

interface RowProps {
  row: AccessoryRow;
  isOn: boolean;
  onChange: (isOn: boolean) => void;
}

function Row({ row: { emoji, name, line, badge, look }, isOn, onChange }: RowProps) {
  const reader = useLanguage();
  return (
    <label
      className="flex min-h-13 cursor-pointer items-center gap-3 rounded-control border border-line bg-field px-4 py-2.5"
      style={look && rowStyle(look)}
    >
      <span className="min-w-0 grow">
        <span className="font-semibold wrap-anywhere hyphens-auto">
          <span className="font-emoji">{emoji}</span> {sayText(name, reader)}
          {badge && (
            <>
              {" "}
              <span className="font-emoji">{badge}</span>
            </>
          )}
        </span>
        {line && (
          <span className={classNames("block text-label", !look?.isNight && "text-text-secondary")}>
            {line.emoji && (
              <>
                <span className="font-emoji">{line.emoji}</span>{" "}
              </>
            )}
            <span
              className={classNames(
                look?.lineHues && "builder-colorful",
                look?.isNight && "builder-colorful--night",
                look?.shimmers && "builder-colorful--shimmers",
              )}
              style={look?.lineHues && lineStyle(look.lineHues)}
            >
              {sayText(line.text, reader)}
            </span>
          </span>
        )}
      </span>
      <input
        type="checkbox"
        checked={isOn}
        onChange={(event) => onChange(event.target.checked)}
        className="size-5 shrink-0 accent-accent"
      />
    </label>
  );
}
