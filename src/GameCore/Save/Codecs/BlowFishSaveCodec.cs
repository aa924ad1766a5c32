using System.Text;

namespace Tarrowind.GameCore.Features.Save.Codecs;

/// <summary>The text, padded with zeros to whole blocks, then encrypted.</summary>
public sealed class BlowFishSaveCodec(string configurableSalt) : SaveCodec
{
    /// <summary>The initialisation vector. Changing it makes all existing saves unreadable.</summary>
    private const ulong ChainStart = 0x5C1E_93A7_D04B_682F;

    private readonly BlowFish blowFish = new(Encoding.UTF8.GetBytes(configurableSalt), ChainStart);

    protected override byte[] EncodeState(string state)
    {
        var data = FillBlocks(Encoding.UTF8.GetBytes(state));
        blowFish.Encrypt(data);
        return data;
    }

    protected override string DecodeState(byte[] data)
    {
        data = FillBlocks(data);
        blowFish.Decrypt(data);
        return Encoding.UTF8.GetString(data);
    }

    /// <returns>A padded copy, which may be changed.</returns>
    private static byte[] FillBlocks(byte[] data)
    {
        var blocks = new byte[(data.Length + BlowFish.BlockLength - 1) / BlowFish.BlockLength * BlowFish.BlockLength];
        data.CopyTo(blocks, 0);
        return blocks;
    }
}
