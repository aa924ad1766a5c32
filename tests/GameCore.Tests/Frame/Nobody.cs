using System.Reflection;

namespace Tarrowind.GameCore.Tests.Frame;

/// <summary>Stands in for any interface that must be there, and has no answer to anything.</summary>
public class Nobody : DispatchProxy
{
    protected override object? Invoke(MethodInfo? targetMethod, object?[]? args) => null;
}
