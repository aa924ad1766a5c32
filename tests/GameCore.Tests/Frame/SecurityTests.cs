/*
 * Pins down the results of the Security helpers with known digests and encodings, and builds the
 * check value of a file by hand to compare it. MD5Format decides only the case of the hexadecimal
 * digits.
 */
using static Tarrowind.Utils.Security.MD5Format;

namespace Tarrowind.GameCore.Tests.Frame;

public class SecurityTests
{
    // Servers check these values, and saves contain them.
    [Fact]
    public void Digests_are_those_that_everybody_gets()
    {
        Assert.Equal("d41d8cd98f00b204e9800998ecf8427e", Security.GetMD5Hash("", Lower));
        Assert.Equal("900150983CD24FB0D6963F7D28E17F72", Security.GetMD5Hash("abc", Standard));
        // The text is encoded as UTF-8 first: five letters become seven bytes, hence twelve
        // characters with padding.
        Assert.Equal("Z3LDvMOfZQ==", Security.ToBase64("grüße"));
        Assert.Equal("grüße", Security.FromBase64("Z3LDvMOfZQ=="));
    }

    [Fact]
    public void The_check_value_of_a_file_covers_its_content_and_the_secret()
    {
        var file = Path.GetTempFileName();
        File.WriteAllText(file, "abc");

        // The inner digest, that of "abc", must be in lower case, because its letters are hashed
        // again.
        var expected = Security.GetMD5Hash("a1b2c3" + "secret" + "9098b617171e5464c43a69093fed6963", Lower);
        Assert.Equal("a1b2c3-" + expected, Security.GetMD5Hash("a1b2c3", "secret", file));
        File.Delete(file);
    }

    [Fact]
    public void Random_keys_travel_unchanged_in_any_address()
    {
        var keys = Enumerable.Range(0, 100).Select(_ => Security.GetRandKey()).ToList();

        Assert.All(keys, key => Assert.Matches("^[0-9a-f]{6}$", key));
        Assert.Distinct(keys);
    }
}
