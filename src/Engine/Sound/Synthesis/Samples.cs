namespace Tarrowind.Engine.Sound.Synthesis;

internal static class Samples
{
    /// <summary>Samples a second, for each ear.</summary>
    public const int Rate = 44100;

    /// <summary>
    /// Everything is worked out in blocks of this many samples: notes begin with one, and pitches, filters and levels move from
    /// one to the next. They are shorter than an ear can tell.
    /// </summary>
    public const int Block = 64;

    public const float BlockSeconds = (float)Block / Rate;
}
