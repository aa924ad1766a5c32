using System.Buffers.Binary;
using Microsoft.Win32.SafeHandles;

namespace Tarrowind.LocalServer.Storage;

/// <summary>
/// Reads tables from the pages of an SQLite file. SQLite itself gives up at the first page that is damaged or missing; this
/// passes it over, and loses only what stands on it and on the pages that only it leads to.
/// </summary>
internal sealed class DamagedFile : IDisposable
{
    /// <summary>The kinds of pages. Tables without row ids lie in index pages, whose branches hold rows too.</summary>
    private const byte IndexBranch = 2, TableBranch = 5, IndexLeaf = 10, TableLeaf = 13;

    private const int FileHeaderLength = 100, LogHeaderLength = 32, FrameHeaderLength = 24;

    private readonly SafeFileHandle file;
    private readonly SafeFileHandle? log;
    private readonly int pageSize, usableSize;

    /// <summary>Where in the log the pages begin that a killed server had not brought into the file yet.</summary>
    private readonly Dictionary<long, long> logged = [];

    public DamagedFile(string path)
    {
        file = File.OpenHandle(path);
        // Zeros where the file is even shorter.
        var header = new byte[FileHeaderLength];
        RandomAccess.Read(file, header, 0);
        // 65536 does not fit, and is written as 1.
        pageSize = BinaryPrimitives.ReadUInt16BigEndian(header.AsSpan(16)) is var size and not 1 ? size : 65536;
        usableSize = pageSize - header[20];
        if (File.Exists($"{path}-wal"))
        {
            log = File.OpenHandle($"{path}-wal");
            FindLoggedPages(log);
        }
    }

    public void Dispose()
    {
        file.Dispose();
        log?.Dispose();
    }

    /// <summary>Those that the file still names, each with its place in the order of their creation and its first page.</summary>
    public IEnumerable<(long Place, string Name, long Root)> Tables()
    {
        foreach (var row in Rows(1))
            if (row is { Id: { } place, Values: ["table", string name, _, long root, ..] })
                yield return (place, name, root);
    }

    /// <param name="root">The number of the table's first page.</param>
    /// <returns>Null for each page and row that cannot be read.</returns>
    public IEnumerable<StoredRow?> Rows(long root)
    {
        HashSet<long> seen = [];
        var waiting = new Stack<long>([root]);
        while (waiting.TryPop(out var number))
        {
            var page = seen.Add(number) ? Page(number) : [];
            var start = number == 1 ? FileHeaderLength : 0;
            if (page.Length < start + 12 || page[start] is not (IndexBranch or TableBranch or IndexLeaf or TableLeaf))
            {
                yield return null;
                continue;
            }

            var isBranch = page[start] is IndexBranch or TableBranch;
            if (isBranch)
                waiting.Push(BinaryPrimitives.ReadUInt32BigEndian(page.AsSpan(start + 8)));
            for (int i = 0, count = BinaryPrimitives.ReadUInt16BigEndian(page.AsSpan(start + 3)); i < count; i++)
            {
                var cellAt = start + (isBranch ? 12 : 8) + i * 2;
                if (cellAt + 2 > page.Length)
                {
                    yield return null;
                    break;
                }

                int cell = BinaryPrimitives.ReadUInt16BigEndian(page.AsSpan(cellAt));
                if (isBranch && cell + 4 <= page.Length)
                    waiting.Push(BinaryPrimitives.ReadUInt32BigEndian(page.AsSpan(cell)));
                if (page[start] != TableBranch)
                    yield return Row(page, isBranch ? cell + 4 : cell, page[start] == TableLeaf);
            }
        }
    }

    private void FindLoggedPages(SafeFileHandle log)
    {
        if (RandomAccess.GetLength(log) < LogHeaderLength)
            return;
        var run = Read(log, 0, LogHeaderLength).AsSpan(16..24).ToArray();
        Dictionary<long, long> uncommitted = [];
        for (long at = LogHeaderLength;; at += FrameHeaderLength + pageSize)
        {
            // What comes after the newest frame is left over from an earlier run of the log.
            var frame = Read(log, at, FrameHeaderLength);
            if (frame.Length < FrameHeaderLength || !frame.AsSpan(8..16).SequenceEqual(run))
                break;

            uncommitted[BinaryPrimitives.ReadUInt32BigEndian(frame)] = at + FrameHeaderLength;
            if (BinaryPrimitives.ReadUInt32BigEndian(frame.AsSpan(4)) == 0)
                continue;

            foreach (var (number, place) in uncommitted)
                logged[number] = place;
            uncommitted.Clear();
        }
    }

    private StoredRow? Row(byte[] page, int at, bool isTable)
    {
        try
        {
            var length = checked((int)Number(page, ref at));
            long? id = isTable ? Number(page, ref at) : null;
            return new StoredRow(id, Values(Content(page, at, length, isTable)));
        }
        catch (Exception damage) when (damage is ArgumentException or IndexOutOfRangeException or ArithmeticException)
        {
            return null;
        }
    }

    /// <summary>A row that is too long for its page goes on in a chain of others.</summary>
    private byte[] Content(byte[] page, int at, int length, bool isTable)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThan(length, RandomAccess.GetLength(file) + logged.Count * pageSize);
        var longest = isTable ? usableSize - 35 : (usableSize - 12) * 64 / 255 - 23;
        var shortest = (usableSize - 12) * 32 / 255 - 23;
        var fitting = shortest + (length - shortest) % (usableSize - 4);
        var here = length <= longest ? length : fitting <= longest ? fitting : shortest;

        var content = new byte[length];
        page.AsSpan(at, here).CopyTo(content);
        for (int filled = here, link = at + here; filled < length; link = 0)
        {
            page = Page(BinaryPrimitives.ReadUInt32BigEndian(page.AsSpan(link)));
            var part = Math.Min(length - filled, usableSize - 4);
            page.AsSpan(4, part).CopyTo(content.AsSpan(filled));
            filled += part;
        }

        return content;
    }

    private static List<object?> Values(byte[] content)
    {
        List<object?> values = [];
        var kindAt = 0;
        var at = checked((int)Number(content, ref kindAt));
        for (var end = at; kindAt < end;)
        {
            var kind = Number(content, ref kindAt);
            var length = kind switch { < 5 => (int)kind, 5 => 6, 6 or 7 => 8, < 12 => 0, _ => checked((int)((kind - 12) / 2)) };
            var bytes = content.AsSpan(at, length);
            at += length;
            values.Add(kind switch
            {
                0 => null,
                7 => BinaryPrimitives.ReadDoubleBigEndian(bytes),
                8 => 0L,
                9 => 1L,
                < 7 => Integer(bytes),
                _ => kind % 2 == 0 ? bytes.ToArray() : Encoding.UTF8.GetString(bytes),
            });
        }

        return values;
    }

    private static long Integer(ReadOnlySpan<byte> bytes)
    {
        long number = (sbyte)bytes[0];
        foreach (var next in bytes[1..])
            number = number << 8 | next;
        return number;
    }

    /// <summary>Seven bits a byte, as long as the eighth is set. The ninth byte counts whole.</summary>
    private static long Number(byte[] bytes, ref int at)
    {
        var number = 0L;
        for (var i = 0; i < 8; i++)
        {
            var next = bytes[at++];
            number = number << 7 | (next & 0x7FL);
            if (next < 0x80)
                return number;
        }

        return number << 8 | bytes[at++];
    }

    private byte[] Page(long number) =>
        logged.TryGetValue(number, out var place) ? Read(log!, place, pageSize)
        : number > 0 ? Read(file, (number - 1) * pageSize, pageSize)
        : [];

    /// <summary>Less at the end of the file.</summary>
    private static byte[] Read(SafeFileHandle file, long offset, int length)
    {
        var bytes = new byte[length];
        return bytes[..RandomAccess.Read(file, bytes, offset)];
    }
}

/// <param name="Id">Null in a table without row ids, whose values begin with those of the key.</param>
internal sealed record StoredRow(long? Id, List<object?> Values);
