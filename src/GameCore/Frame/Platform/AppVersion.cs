using System.Reflection;

namespace Tarrowind.Utils;

/// <summary>The version of the running program.</summary>
public static class AppVersion
{
    private const int RevisionLetters = 7;

    private static readonly string[] parts = (Assembly.GetEntryAssembly()
        ?.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion ?? "").Split('+');

    /// <summary>As players know it: 1.2.0.</summary>
    public static string Name => parts[0];

    /// <summary>The source revision that the program was built from, shortened; empty if unknown.</summary>
    public static string Build { get; } = parts.ElementAtOrDefault(1) is { } revision
        ? revision[..Math.Min(revision.Length, RevisionLetters)]
        : "";
}
