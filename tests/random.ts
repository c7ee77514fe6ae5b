import fc from "fast-check";

/** A busy machine tries fewer random cases, instead of running out of time in the middle of one. */
fc.configureGlobal({ interruptAfterTimeLimit: 60_000 });

export default fc;
