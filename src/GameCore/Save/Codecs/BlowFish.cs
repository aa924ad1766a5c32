/*
 * Encrypts and decrypts whole blocks in place. The constructor mixes the key into copies of Pi,
 * and both directions then run Encipher with those tables, differing in subkey order and chaining.
 * The tables stay fixed after construction, and each call restarts its chain from the same value,
 * so calls don't depend on each other.
 */
using static System.Buffers.Binary.BinaryPrimitives;

namespace Tarrowind.GameCore.Features.Save.Codecs;

/// <summary>The Blowfish block cipher in CBC mode.</summary>
public sealed partial class BlowFish
{
    public const int BlockLength = 8;

    private const int Subkeys = 18, LongestKey = 56;

    private readonly uint[] subkeys = Pi[..Subkeys].ToArray();
    private readonly uint[] boxes = Pi[Subkeys..].ToArray();
    private readonly uint[] backwards;
    private readonly ulong start;

    public BlowFish(ReadOnlySpan<byte> key, ulong start)
    {
        if (key.Length == 0)
            throw new ArgumentException("A key needs at least one byte.");
        if (key.Length > LongestKey)
            throw new ArgumentException("Key too long. 56 bytes required.");
        this.start = start;

        // Repeats the key over all 72 subkey bytes, highest byte first: with a 3-byte key, i = 4
        // puts key[1] at the top of subkeys[1].
        for (var i = 0; i < Subkeys * 4; i++)
            subkeys[i / 4] ^= (uint)key[i % key.Length] << (24 - i % 4 * 8);
        // Each encrypted block replaces a piece of the tables that encrypt the next one.
        var block = 0UL;
        foreach (var table in new[] { subkeys, boxes })
            for (var i = 0; i < table.Length; i += 2)
            {
                block = Encipher(block, subkeys);
                table[i] = (uint)(block >> 32);
                table[i + 1] = (uint)block;
            }

        // Copied only now, as the loop above still changes the subkeys.
        backwards = [.. subkeys.Reverse()];
    }

    /// <param name="data">Must consist of whole blocks.</param>
    public void Encrypt(Span<byte> data)
    {
        var previous = start;
        // A partial last block throws, after the blocks before it were already changed.
        for (; data.Length > 0; data = data[BlockLength..])
        {
            previous = Encipher(previous ^ ReadUInt64BigEndian(data), subkeys);
            WriteUInt64BigEndian(data, previous);
        }
    }

    /// <param name="data">Must consist of whole blocks.</param>
    public void Decrypt(Span<byte> data)
    {
        var previous = start;
        for (; data.Length > 0; data = data[BlockLength..])
        {
            // Kept because the write overwrites it, and the next block needs it.
            var block = ReadUInt64BigEndian(data);
            WriteUInt64BigEndian(data, previous ^ Encipher(block, backwards));
            previous = block;
        }
    }

    /// <summary>Encrypts a block, or decrypts it if the subkeys are in reverse order.</summary>
    private ulong Encipher(ulong block, uint[] keys)
    {
        var left = (uint)(block >> 32);
        var right = (uint)block;
        // Two rounds per pass, so the halves needn't be swapped.
        for (var round = 0; round < Subkeys - 2; round += 2)
        {
            left ^= keys[round];
            right ^= Mix(left) ^ keys[round + 1];
            left ^= Mix(right);
        }

        return (ulong)(right ^ keys[Subkeys - 1]) << 32 | left ^ keys[Subkeys - 2];
    }

    /// <summary>
    /// Addition binds tighter than ^, and the sums must wrap at 32 bits.
    /// </summary>
    private uint Mix(uint half) =>
        (boxes[half >> 24] + boxes[0x100 + (half >> 16 & 0xFF)] ^ boxes[0x200 + (half >> 8 & 0xFF)])
        + boxes[0x300 + (half & 0xFF)];
}
