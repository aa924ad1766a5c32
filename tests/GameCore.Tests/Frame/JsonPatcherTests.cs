/*
 * Checks JsonPatcher.ApplyTo, which applies a list of operations to a copy of a JSON document and
 * returns the result with an error and a message. The tests cover each operation's success, a stop
 * at the first step that fails, the refusal of patches that cannot be read, and using one patch
 * twice.
 */
using Tarrowind.GameCore.JsonPatching;

namespace Tarrowind.GameCore.Tests.Frame;

public class JsonPatcherTests
{
    /// <summary>
    /// Offers an object, an array and a null member, so that paths can lead into each kind and a
    /// null can be told from a missing member.
    /// </summary>
    private const string Document = """{"a":{"b":1},"list":[1,2,3],"none":null}""";

    /// <summary>
    /// The rows also fix what is tolerated: an operation in capitals, a path without its leading
    /// slash, and a test that finds the text "1" equal to the number 1. An add at index 3 of three
    /// elements appends, just as "-" does.
    /// </summary>
    [Theory]
    [InlineData("""[]""", Document)]
    [InlineData("""[{"op":"ADD","path":"/a/c","value":null}]""", """{"a":{"b":1,"c":null},"list":[1,2,3],"none":null}""")]
    [InlineData("""[{"op":"add","path":"/list/0","value":0}]""", """{"a":{"b":1},"list":[0,1,2,3],"none":null}""")]
    [InlineData("""[{"op":"add","path":"/list/3","value":4}]""", """{"a":{"b":1},"list":[1,2,3,4],"none":null}""")]
    [InlineData("""[{"op":"add","path":"list/-","value":4}]""", """{"a":{"b":1},"list":[1,2,3,4],"none":null}""")]
    [InlineData("""[{"op":"remove","path":"/list/1"}]""", """{"a":{"b":1},"list":[1,3],"none":null}""")]
    [InlineData("""[{"op":"remove","path":"/none"}]""", """{"a":{"b":1},"list":[1,2,3]}""")]
    [InlineData("""[{"op":"replace","path":"/list/2","value":{}}]""", """{"a":{"b":1},"list":[1,2,{}],"none":null}""")]
    [InlineData("""[{"op":"replace","path":"/none","value":5}]""", """{"a":{"b":1},"list":[1,2,3],"none":5}""")]
    [InlineData("""[{"op":"copy","from":"/a","path":"/list/1"}]""", """{"a":{"b":1},"list":[1,{"b":1},2,3],"none":null}""")]
    [InlineData("""[{"op":"move","from":"/list/0","path":"/a/c"}]""", """{"a":{"b":1,"c":1},"list":[2,3],"none":null}""")]
    [InlineData("""[{"op":"test","path":"/a/b","value":"1"}]""", Document)]
    public void Changes_a_copy_as_the_patch_says(string patch, string expected)
    {
        var target = JSONNode.Parse(Document);
        var patched = JsonPatcher.ApplyTo(target, JSONNode.Parse(patch));

        Assert.Equal((expected, null), (patched.result.ToString(), patched.message));
        Assert.True(patched.IsSuccess);
        // The target must still read as before, since the operations work on a copy.
        Assert.Equal(Document, target.ToString());
    }

    /// <summary>
    /// An add does not overwrite a member that exists; that takes a replace. Index 4 fails because
    /// the list has three elements and 3 is the last place for an add. 4294967296 is 2^32, which
    /// would wrap to 0 in 32 bits and remove the wrong element, so it has to be refused with its
    /// full value.
    /// </summary>
    [Theory]
    [InlineData("""{"op":"add","path":"/a","value":1}""", "AddFail: a already exists")]
    [InlineData("""{"op":"add","path":"/a/b/c","value":1}""", "AddFail: Can't insert in /a/b/c")]
    [InlineData("""{"op":"add","path":"/x/y","value":1}""", "AddFail: No object to insert to")]
    [InlineData("""{"op":"add","path":"/list/4","value":1}""", "AddFail: Fail array insert at index 4")]
    [InlineData("""{"op":"add","path":"/list/x","value":1}""", "AddFail: Invalid index")]
    [InlineData("""{"op":"remove","path":"/list/-"}""", "RemoveFail: Can't remove from end of array")]
    [InlineData("""{"op":"remove","path":"/list/4294967296"}""", "RemoveFail: Fail array remove at index 4294967296")]
    [InlineData("""{"op":"remove","path":"/x"}""", "RemoveFail: No node x in target")]
    [InlineData("""{"op":"replace","path":"/x","value":1}""", "ReplaceFail: No node x in target")]
    [InlineData("""{"op":"replace","path":"/list/-","value":1}""", "ReplaceFail: Can't replace end of array")]
    [InlineData("""{"op":"copy","from":"/x","path":"/y"}""", "CopyFail: Element to copy not found")]
    [InlineData("""{"op":"copy","from":"/a","path":"/list/9"}""", "CopyFail: Fail array copy to index 9")]
    [InlineData("""{"op":"move","from":"/a","path":"/a/b"}""", "MoveFail: No object to move to")]
    [InlineData("""{"op":"test","path":"/list/-","value":1}""", "TestFail: Element to test not found")]
    [InlineData("""{"op":"test","path":"/a/b","value":2}""", "TestFail: Value comparison failed")]
    public void Stops_at_the_first_step_that_fails_and_says_why(string step, string expected)
    {
        // The failing step stands between two good ones. "first" must remain and "last" must be
        // missing, which shows that earlier steps are not undone and later ones are not tried.
        var patch = $$"""[{"op":"add","path":"/first","value":1},{{step}},{"op":"add","path":"/last","value":1}]""";
        var patched = JsonPatcher.ApplyTo(JSONNode.Parse(Document), JSONNode.Parse(patch));

        Assert.Equal((JsonPatchError.OperationFail, $"Patch operation fail - {expected}"), (patched.error, patched.message));
        Assert.True(patched.result.Has("first"));
        Assert.False(patched.result.Has("last"));
    }

    /// <summary>
    /// The first row is an operation outside an array. The others begin with a valid removal of "a"
    /// and then lack an operation, name an unknown one, or leave out "value" or "from". As "a" must
    /// survive, the whole patch has to be read before its first step is applied.
    /// </summary>
    [Theory]
    [InlineData("""{"op":"remove","path":"/a"}""")]
    [InlineData("""[{"op":"remove","path":"/a"},{"path":"/a"}]""")]
    [InlineData("""[{"op":"remove","path":"/a"},{"op":"turn","path":"/a"}]""")]
    [InlineData("""[{"op":"remove","path":"/a"},{"op":"add","path":"/b"}]""")]
    [InlineData("""[{"op":"remove","path":"/a"},{"op":"copy","path":"/b"}]""")]
    public void A_patch_that_cannot_be_read_changes_nothing(string patch)
    {
        var patched = JsonPatcher.ApplyTo(JSONNode.Parse(Document), JSONNode.Parse(patch));

        Assert.Equal((Document, JsonPatchError.InvalidPatch), (patched.result.ToString(), patched.error));
    }

    [Fact]
    public void The_same_patch_works_again()
    {
        // The second step writes into the object that the first one inserted. If the patch's own
        // node were inserted instead of a copy, it would hold x after the first run, and the
        // second run would fail because x already exists.
        var patch = JSONNode.Parse("""[{"op":"add","path":"/new","value":{}},{"op":"add","path":"/new/x","value":1}]""");

        Assert.True(JsonPatcher.ApplyTo(JSONNode.Parse(Document), patch).IsSuccess);
        Assert.True(JsonPatcher.ApplyTo(JSONNode.Parse(Document), patch).IsSuccess);
    }
}
