/*
 * Writes the scheduled notifications to one binary file and reads them back into objects that the
 * platform creates. The file has a version byte, a count and then the records, whose fields carry
 * no names, so Serialize and Read must handle them in the same order. Damaged content is logged
 * and gives null instead of an exception.
 */
namespace Tarrowind.GameCore.Services.Notifications;

/// <summary>Keeps scheduled notifications from one run to the next, without their data and icons.</summary>
public sealed class DefaultSerializer(DataFolder folder)
{
    private const string FileName = "notifications.bin";
    private const byte Version = 0;

    /// <summary>Bytes of a record without id, badge and texts.</summary>
    private const int SmallestRecord = 14;

    public void Serialize(IReadOnlyList<IGameNotification> notifications)
    {
        using var bytes = new MemoryStream();
        using var writer = new BinaryWriter(bytes);
        writer.Write(Version);
        writer.Write(notifications.Count);
        foreach (var notification in notifications)
        {
            WriteOptional(writer, notification.Id);
            // The format has no null for texts, so a null comes back as an empty string.
            foreach (var text in (string?[])[notification.Title, notification.Body, notification.Subtitle, notification.Group])
                writer.Write(text ?? "");
            WriteOptional(writer, notification.BadgeNumber);
            // Ticks are stored without the kind of time. Read takes them as local, which matches
            // what AndroidGameNotification returns.
            writer.Write(notification.DeliveryTime?.Ticks ?? 0);
        }

        folder.Write(FileName, bytes.ToArray());
    }

    /// <returns>Null when there is no file, or it cannot be read.</returns>
    public List<IGameNotification>? Deserialize(IGameNotificationsPlatform platform)
    {
        try
        {
            if (folder.TryRead(FileName) is not { } bytes)
                return null;
            using var reader = new BinaryReader(new MemoryStream(bytes));
            reader.ReadByte();
            var count = reader.ReadInt32();
            // Checks the count before any record is read, so a damaged one can't cause a huge
            // loop. The smallest record has two flags, four length bytes and 8 bytes of ticks, 14
            // in all: a file of 47 bytes may claim up to 3 records, and 4 are refused. The list is
            // filled here, inside the try, while the reader is open; a lazy sequence would fail
            // outside it.
            return count < 0 || count > bytes.Length / SmallestRecord
                ? throw new FormatException($"{count} records do not fit into {bytes.Length} bytes.")
                : [.. Enumerable.Range(0, count).Select(_ => Read(reader, platform.CreateNotification()))];
        }
        catch (Exception error) when (error is IOException or FormatException or ArgumentException)
        {
            Logger.Error(nameof(DefaultSerializer), $"Serialized notifications read error: {error.Message}");
            return null;
        }
    }

    private static void WriteOptional(BinaryWriter writer, int? number)
    {
        // The flag tells Read whether a number follows, so null takes 1 byte and a value 5.
        writer.Write(number.HasValue);
        if (number is { } value)
            writer.Write(value);
    }

    private static IGameNotification Read(BinaryReader reader, IGameNotification notification)
    {
        if (reader.ReadBoolean())
            notification.Id = reader.ReadInt32();
        notification.Title = reader.ReadString();
        notification.Body = reader.ReadString();
        notification.Subtitle = reader.ReadString();
        notification.Group = reader.ReadString();
        if (reader.ReadBoolean())
            notification.BadgeNumber = reader.ReadInt32();
        notification.DeliveryTime = new DateTime(reader.ReadInt64(), DateTimeKind.Local);
        return notification;
    }
}
