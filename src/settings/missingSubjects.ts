export type LaterSubject = "beta";

/** Subjects that don't exist yet. Their rows are written and stay off the settings page; whoever builds one takes it off here. */
const MISSING_SUBJECTS: readonly LaterSubject[] = ["beta"];

export const isSubjectMissing = (subject: LaterSubject | undefined): boolean =>
  subject !== undefined && MISSING_SUBJECTS.includes(subject);
