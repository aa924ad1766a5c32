/*
 * Checks the cipher against known results, and the codecs by encoding saves and decoding them
 * again. A save passes through EncodeSave and DecodeSave, and SaveValidator then tells whether the
 * result is usable.
 */
using System.Text;
using Tarrowind.GameCore.Features.Save.Codecs;
using SaveDocument = Tarrowind.GameCore.Features.Save.Save;

namespace Tarrowind.GameCore.Tests.Save;

public class SaveCodecTests
{
    [Theory]
    [InlineData("0000000000000000", "0000000000000000", "4EF997456198DD78")]
    [InlineData("FFFFFFFFFFFFFFFF", "FFFFFFFFFFFFFFFF", "51866FD5B85ECB8A")]
    [InlineData("3000000000000000", "1000000000000001", "7D856F9A613063F2")]
    [InlineData("0123456789ABCDEF", "1111111111111111", "61F9C3802281B096")]
    [InlineData("FEDCBA9876543210", "0123456789ABCDEF", "0ACEAB0FC6A0A28D")]
    [InlineData("F0E1D2C3B4A5968778695A4B3C2D1E0F0011223344556677", "FEDCBA9876543210", "05044B62FA52D080")]
    public void The_cipher_is_the_published_one(string key, string text, string enciphered)
    {
        var cipher = new BlowFish(Convert.FromHexString(key), start: 0);
        var block = Convert.FromHexString(text);

        // Encrypt and Decrypt change the block in place, so the second call works on the result of
        // the first.
        cipher.Encrypt(block);
        Assert.Equal(enciphered, Convert.ToHexString(block));
        cipher.Decrypt(block);
        Assert.Equal(text, Convert.ToHexString(block));
    }

    [Theory]
    [InlineData(SaveCodecType.Base64Obsolete)]
    [InlineData(SaveCodecType.Blowfish)]
    public void Texts_of_every_length_and_language_come_back_and_only_with_their_salt(SaveCodecType type)
    {
        var codecs = new SaveCodecFactory(type, "salt");
        var other = codecs.Create(type, "pepper");
        // Nine lengths in a row cover every remainder of the cipher's 8-byte blocks and of
        // Base64's 3-byte groups, so each kind of padding occurs.
        for (var letters = 0; letters < 9; letters++)
        {
            var text = "{\"gm\":\"Замок 🏰" + new string('x', letters) + "\"}";
            var encoded = codecs.Create().EncodeSave(new SaveDocument(text));

            Assert.Equal(text, codecs.Create().DecodeSave(encoded).AsString);
            // A wrong salt must end in a document that fails validation, not in an exception.
            Assert.False(new SaveValidator("gm").Validate(other.DecodeSave(encoded)));
        }
    }

    [Fact]
    public void A_stored_text_has_its_digest_in_front_in_capital_letters()
    {
        var codec = new Base64SaveCodec("salt");
        var stored = Encoding.ASCII.GetString(codec.EncodeSave(new SaveDocument("{\"gm\":1}")).EncodedData);

        Assert.Matches("^[0-9A-F]{32}eyJnbSI6MX0=$", stored);
        // Only the 32 digits of the digest change, the text behind them stays intact. The
        // comparison is therefore case-sensitive.
        var lowered = stored[..32].ToLowerInvariant() + stored[32..];
        Assert.False(new SaveValidator("gm").Validate(codec.DecodeSave(new EncodedSave(Encoding.ASCII.GetBytes(lowered)))));
    }
}
