namespace Tarrowind.Engine.Hosting;

internal static class Pictures
{
    /// <summary>Writes a PNG file, and the folder for it where that is missing.</summary>
    public static void Save(SKBitmap picture, string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        using var file = File.Create(path);
        picture.Encode(file, SKEncodedImageFormat.Png, 100);
    }
}
