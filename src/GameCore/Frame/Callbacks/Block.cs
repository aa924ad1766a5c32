namespace Tarrowind;

/// <summary>Called when something succeeded, or simply happened. A caller that is not interested passes null.</summary>
public delegate void Block();

public delegate void Block<in T>(T obj);

public delegate void Block<in T1, in T2>(T1 t1, T2 t2);

/// <summary>Called when something failed. A failure without details has the code -1 and no message.</summary>
public delegate void FailBlock(long errorCode, string? message);

/// <summary>Calls callbacks that may be missing.</summary>
public static class DelegateUtils
{
    public static void SafeInvoke(this Block? block) => block?.Invoke();

    public static void SafeInvoke<T>(this Block<T>? block, T obj) => block?.Invoke(obj);

    public static void SafeInvoke<T1, T2>(this Block<T1, T2>? block, T1 t1, T2 t2) => block?.Invoke(t1, t2);

    public static void SafeInvoke(this FailBlock? block) => block?.Invoke(-1, null);

    public static void SafeInvoke(this FailBlock? block, long errorCode, string? errorMessage) =>
        block?.Invoke(errorCode, errorMessage);
}
