namespace Tarrowind.Bulwarth.Tests.World;

internal static class TestSaves
{
    public static SavesInMemory With(string key, string entry) => new(new SaveData(key, JSONNode.Parse(entry)));

    /// <summary>The text that would be written now.</summary>
    public static string Saved(this ISaveProvider saves, string key)
    {
        saves.Save(SavePriority.Default);
        return saves.GetSaveDataByKey(key)!.Data.ToString();
    }
}
