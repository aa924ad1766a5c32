using System.Reflection;

namespace Tarrowind.GameCore.Tests.Frame;

/// <summary>Stands in for any interface that is required but not used: all its methods return null.</summary>
public class Nobody : DispatchProxy
{
    protected override object? Invoke(MethodInfo? targetMethod, object?[]? args) => null;
}
