using System.Reflection;

namespace Tarrowind.Utils;

/// <summary>Which program the player runs.</summary>
public static class AppVersion
{
    private const int RevisionLetters = 7;

    private static readonly string[] parts = (Assembly.GetEntryAssembly()
        ?.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion ?? "").Split('+');

    /// <summary>As players know it: 1.2.0.</summary>
    public static string Name => parts[0];

    /// <summary>The revision of the sources that it was built from; empty when unknown.</summary>
    public static string Build { get; } = parts.ElementAtOrDefault(1) is { } revision
        ? revision[..Math.Min(revision.Length, RevisionLetters)]
        : "";
}
