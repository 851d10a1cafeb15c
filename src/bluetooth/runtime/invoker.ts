// The types by which a call of a driver's method by name is checked like a direct call.

type Method = (...args: any[]) => unknown

type MethodName<Driver> = Driver extends unknown
  ? { [Name in keyof Driver]-?: NonNullable<Driver[Name]> extends Method ? Name : never }[keyof Driver] & string
  : never

type MethodOf<Driver, Name> = Driver extends unknown ? Name extends keyof Driver ? Extract<Driver[Name], Method> : never : never

type ParamsFor<Operation> = Operation extends (...args: infer Args) => unknown
  ? [] extends Args ? { params?: Args[0] } : { params: Args[0] }
  : never

/** For several drivers, a method's parameters and result are those of any that has it. */
export type WatchInvoker<Driver> = <Name extends MethodName<Driver>>(
  call: { method: Name } & ParamsFor<MethodOf<Driver, Name>>,
) => Promise<Awaited<ReturnType<MethodOf<Driver, Name>>>>
