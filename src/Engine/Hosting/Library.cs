using Tarrowind.Engine.Figures;
using Tarrowind.Engine.Text;

namespace Tarrowind.Engine.Hosting;

/// <summary>The pictures, figures, sounds and texts of the content folder, by name.</summary>
public sealed class Library
{
    /// <param name="folder">The folder with art, figures, sounds and texts in it.</param>
    /// <param name="step">Pixels per unit at which pictures are drawn.</param>
    /// <param name="first">The art folders and figures that the program shows first.</param>
    public Library(string folder, int step, params string[] first)
    {
        Puppets = new Puppets(Path.Combine(folder, "figures"), Problems);
        Art = new Art(Path.Combine(folder, "art"), Puppets.Drawings, step, Problems, first);
        Fonts.Prepare();
        Sounds = new SoundBank(Path.Combine(folder, "sounds"), Problems);
        Terms = new Terms(Path.Combine(folder, "texts"), Problems);
    }

    public Problems Problems { get; } = new();

    public Art Art { get; }

    public Puppets Puppets { get; }

    public SoundBank Sounds { get; }

    public Terms Terms { get; }

    /// <summary>The content folder beside the program.</summary>
    public static string Folder => Path.Combine(AppContext.BaseDirectory, "content");
}
