/*
 * Checks JSONNode: what its parser accepts, repairs or refuses, how values convert, and how nodes
 * are changed and copied. Most tests compare the text a node writes, so the order of members and
 * the spelling of numbers count too.
 */
using Tarrowind.GameCore.Features.SplitTesting;

namespace Tarrowind.GameCore.Tests.Frame;

public sealed class JSONNodeTests
{
    /// <summary>
    /// Numbers keep their spelling, as 1.50 does. A repeated member keeps its first place but takes
    /// the last value. What follows a complete document is dropped, and a text that is no JSON,
    /// such as 012 with its leading zero, becomes a string.
    /// </summary>
    [Theory]
    [InlineData("""{"b":1,"a":[true,null,"x"],"c":{}}""", """{"b":1,"a":[true,null,"x"],"c":{}}""")]
    [InlineData(" \uFEFF[ 1.50 , -2e3 , 9223372036854775807, ] ", "[1.50,-2e3,9223372036854775807]")]
    [InlineData("{\"a\":\"\\u00e9\\n\\\"\\\\/\"}", "{\"a\":\"é\\n\\\"\\\\/\"}")]
    [InlineData("{\"a\":1,\"b\":2,\"a\":3}", "{\"a\":3,\"b\":2}")]
    [InlineData("{\"a\":1}\0\0\0", "{\"a\":1}")]
    [InlineData("{\"a\":1} and more", "{\"a\":1}")]
    [InlineData("", "\"\"")]
    [InlineData("Service Unavailable", "\"Service Unavailable\"")]
    [InlineData("17", "17")]
    [InlineData("012", "\"012\"")]
    [InlineData("2.e3", "\"2.e3\"")]
    public void Takes_a_text_as_it_is_meant(string json, string expected) =>
        Assert.Equal(expected, JSONNode.Parse(json).ToString());

    /// <summary>
    /// Once a bracket, brace or quote has opened, mistakes are errors: a bare word is a string on
    /// its own, but not inside an array.
    /// </summary>
    [Theory]
    [InlineData("{\"a\":")]
    [InlineData("{\"a\" 1}")]
    [InlineData("[1")]
    [InlineData("[1,,2]")]
    [InlineData("[word]")]
    [InlineData("\"open")]
    [InlineData("\"open\\")]
    [InlineData("[\"\\u12")]
    public void A_broken_document_is_no_document(string json)
    {
        Assert.Throws<FormatException>(() => JSONNode.Parse(json));
        Assert.False(JSONNode.TryParse(json, out var node));
        Assert.True(node == null);
    }

    [Fact]
    public void A_text_that_was_cut_within_an_emoji_spoils_no_document() =>
        Assert.Equal("cut \uD83D", JSONNode.Parse("""["cut \uD83D"]""")[0].Text);

    /// <summary>
    /// A million open brackets must give false. Unlimited recursion would overflow the stack, which
    /// .NET code cannot catch.
    /// </summary>
    [Theory]
    [InlineData("", "[")]
    [InlineData("[\"", "\\\"")]
    public void What_has_no_end_is_refused_instead_of_ending_the_program(string start, string endless) =>
        Assert.False(JSONNode.TryParse(start + string.Concat(Enumerable.Repeat(endless, 1_000_000)), out _));

    [Fact]
    public void What_is_missing_or_of_another_kind_reads_as_empty()
    {
        var node = JSONNode.Parse("""{"text":"17","word":"x","big":9007199254740993,"half":-2.9,"yes":true,"none":null}""");

        // A missing member and a JSON null both equal null through ==, and only Kind tells them
        // apart. Lookups on a missing node go on without throwing.
        Assert.True(node["nobody"]["there"][3] == null);
        Assert.Equal(JSONKind.None, node["nobody"].Kind);
        Assert.True(node["none"] == null);
        Assert.Equal(JSONKind.Null, node["none"].Kind);
        string[] numbers = ["text", "word", "half", "big"];
        // Fractions are cut towards zero, so -2.9 gives -2. The big number is 2^53 + 1, which a
        // double cannot hold, so it would come back changed if it were read through one.
        Assert.Equal([17, 0, -2, 9007199254740993], numbers.Select(name => node[name].AsLong()));
        Assert.Equal(("True", "null", "", "-2.9"), (node["yes"].Text, node["none"].Text, node.Text, node["half"].Text));
        string[] some = ["none", "word", "text"];
        // The default of 5 replaces only the null; a word that is no number still gives 0.
        Assert.Equal([5, 0, 17], some.Select(name => node[name].GetIntOrDefault(5)));
    }

    [Fact]
    public void Members_keep_their_place_and_elements_past_the_end_are_appended()
    {
        var node = JSONNode.Object();
        node["a"] = 1;
        node["list"] = JSONNode.Array("x");
        // Index 9 lies past the single element, so "y" lands at index 1 with no gaps filled.
        node["list"][9] = "y";
        var copy = node.Clone();
        // A null string is stored as a string node: its Text is null, but it is written as "" and
        // does not equal null. The copy made before still holds 1.
        node["a"] = (string?)null;

        Assert.Equal("""{"a":"","list":["x","y"]}""", node.ToString());
        Assert.Null(node["a"].Text);
        Assert.False(node["a"] == null);
        Assert.Equal(1, copy["a"].AsInt());
        Assert.Equal("x", copy["list"].Remove(0)!.Text);
        Assert.Equal(2, node["list"].Count);
        Assert.Null(node.Remove("nobody"));
    }

    [Fact]
    public void A_remote_value_is_converted_to_the_node_that_it_spells() =>
        Assert.Equal(7, new JsonValueConverter().Convert("""{"waves":[7]}""")["waves"][0].AsInt());
}
