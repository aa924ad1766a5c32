using System.Formats.Nrbf;

namespace Tarrowind.Vorn.Saving;

/// <summary>The state file as an MS-NRBF object graph: a root with a generic list of entries, each with two strings.</summary>
internal static class StateFileFormat
{
    private const string Library = "KR.GameCore, Version=0.0.0.0, Culture=neutral, PublicKeyToken=null";
    private const string RootClass = "Tarrowind.Vorn.Saving.SaveState", EntryClass = "Tarrowind.Vorn.Saving.Save";
    private const string ListPrefix = "System.Collections.Generic.List`1[[" + EntryClass;
    private const string ListClass = $"{ListPrefix}, {Library}]]";
    private const int RootId = 1, LibraryId = 2, ListId = 3, ArrayId = 4, FirstEntryId = 5;

    /// <summary>One for the entry and one for each of its two strings.</summary>
    private const int IdsPerEntry = 3;

    /// <summary>Guards against a damaged file that claims a huge array.</summary>
    private const int MaxEntries = 1024;

    // The format's codes for types of fields.
    private const byte Primitive = 0, Text = 1, SystemClass = 3, Class = 4, Int32 = 8;

    /// <summary>Never instantiates the classes named in the file. Throws if it isn't a state file.</summary>
    public static IReadOnlyList<Save> Read(byte[] file)
    {
        if (NrbfDecoder.Decode(new MemoryStream(file), out var records) is not ClassRecord root || !Is(root, RootClass)
            || records.Values.OfType<ClassRecord>().Any(static record => !Is(record, EntryClass) && !Is(record, ListPrefix))
            || root.GetClassRecord("saves") is not { } list
            || list.GetArrayRecord("_items") is not SZArrayRecord<SerializationRecord> { Length: <= MaxEntries } items)
            throw new InvalidDataException("This is no state file.");

        return
        [
            .. items.GetArray().Take(list.GetInt32("_size")).OfType<ClassRecord>()
                .Select(static entry => new Save(entry.GetString("key") ?? "", entry.GetString("data") ?? "")),
        ];

        // Compares only the beginning, to ignore the library's version. The root's name begins with the entry's, so it passes
        // too.
        static bool Is(ClassRecord record, string name) => record.TypeName.FullName.StartsWith(name, StringComparison.Ordinal);
    }

    public static byte[] Write(IReadOnlyList<Save> saves)
    {
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        Put(SerializationRecordType.SerializedStreamHeader, RootId, -1, 1, 0);
        Put(SerializationRecordType.BinaryLibrary, LibraryId, Library);

        Put(SerializationRecordType.ClassWithMembersAndTypes, RootId, RootClass, 1, "saves", SystemClass, ListClass, LibraryId);
        Put(SerializationRecordType.MemberReference, ListId);

        Put(SerializationRecordType.SystemClassWithMembersAndTypes, ListId, ListClass, 3, "_items", "_size", "_version",
            Class, Primitive, Primitive, EntryClass + "[]", LibraryId, Int32, Int32);
        // The list's size and version are plain numbers, not records; they follow the reference to the items.
        Put(SerializationRecordType.MemberReference, ArrayId, saves.Count, saves.Count);

        // A plain array of one dimension.
        Put(SerializationRecordType.BinaryArray, ArrayId, (byte)0, 1, saves.Count, Class, EntryClass, LibraryId);
        for (var i = 0; i < saves.Count; i++)
            Put(SerializationRecordType.MemberReference, FirstEntryId + i * IdsPerEntry);

        for (var i = 0; i < saves.Count; i++)
        {
            var id = FirstEntryId + i * IdsPerEntry;
            if (i == 0)
                Put(SerializationRecordType.ClassWithMembersAndTypes, id, EntryClass, 2, "key", "data", Text, Text, LibraryId);
            else
                Put(SerializationRecordType.ClassWithId, id, FirstEntryId);
            Put(SerializationRecordType.BinaryObjectString, id + 1, saves[i].Key);
            Put(SerializationRecordType.BinaryObjectString, id + 2, saves[i].Data);
        }

        Put(SerializationRecordType.MessageEnd);
        return file.ToArray();

        void Put(SerializationRecordType record, params ReadOnlySpan<object> fields)
        {
            writer.Write((byte)record);
            foreach (var field in fields)
            {
                if (field is string text)
                    writer.Write(text);
                else if (field is int number)
                    writer.Write(number);
                else
                    writer.Write((byte)field);
            }
        }
    }
}
