namespace Tarrowind.Engine.Hosting;

internal static class Pictures
{
    /// <summary>Writes a PNG file, and creates its folder if necessary.</summary>
    public static void Save(SKBitmap picture, string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        using var file = File.Create(path);
        picture.Encode(file, SKEncodedImageFormat.Png, 100);
    }
}
