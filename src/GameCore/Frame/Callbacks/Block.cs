namespace Tarrowind;

/// <summary>An event, or what a button does. Whatever waits returns a task instead.</summary>
public delegate void Block();

public delegate void Block<in T>(T obj);

public delegate void Block<in T1, in T2>(T1 t1, T2 t2);

/// <summary>Told of a failure. One without details has the code -1 and no message.</summary>
public delegate void FailBlock(long errorCode, string? message);

/// <summary>Calls what may be missing.</summary>
public static class DelegateUtils
{
    public static void SafeInvoke(this Block? block) => block?.Invoke();

    public static void SafeInvoke<T>(this Block<T>? block, T obj) => block?.Invoke(obj);

    public static void SafeInvoke<T1, T2>(this Block<T1, T2>? block, T1 t1, T2 t2) => block?.Invoke(t1, t2);

    public static void SafeInvoke(this FailBlock? block, long errorCode, string? errorMessage) =>
        block?.Invoke(errorCode, errorMessage);
}
