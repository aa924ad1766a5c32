namespace Tarrowind.Bulwarth.Tests.World;

internal static class TestSaves
{
    public static SavesInMemory With(string key, string entry) => new(new SaveData(key, JSONNode.Parse(entry)));

    /// <summary>Saves, and returns the JSON that was written for this key.</summary>
    public static string Saved(this ISaveProvider saves, string key)
    {
        saves.Save(SavePriority.Default);
        return saves.GetSaveDataByKey(key)!.Data.ToString();
    }
}
