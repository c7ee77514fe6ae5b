import { writeFileSync } from "node:fs";
import { stripVTControlCharacters } from "node:util";

/** A test that passed only on its second try, with what was wrong on the first. */
export function lateTest(place, name, error) {
  // A random test names the case that failed in its second and third line.
  const lines = stripVTControlCharacters(error?.message ?? "").split("\n");
  return [`${place}: ${name}`, ...lines.slice(0, 3).filter(Boolean)].join("\n    ");
}

/** A reporter for Vitest: lists the tests that passed only on their second try. */
export default class SecondTries {
  names = [];

  onTestCaseResult(test) {
    if (!test.diagnostic()?.flaky) return;
    this.names.push(lateTest(test.module.relativeModuleId, test.fullName, test.result().errors?.[0]));
  }

  onTestRunEnd() {
    writeFileSync(process.env.QUILLABY_SECOND_TRIES, JSON.stringify(this.names));
  }
}
