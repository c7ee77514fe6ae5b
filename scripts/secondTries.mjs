import { writeFileSync } from "node:fs";

/** A reporter for Vitest: lists the tests that passed only on their second try. */
export default class SecondTries {
  names = [];

  onTestCaseResult(test) {
    if (test.diagnostic()?.flaky) this.names.push(`${test.module.relativeModuleId}: ${test.fullName}`);
  }

  onTestRunEnd() {
    writeFileSync(process.env.QUILLABY_SECOND_TRIES, JSON.stringify(this.names));
  }
}
