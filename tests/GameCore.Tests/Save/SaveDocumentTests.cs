/*
 * Checks how a save document reads its own text: the time lived, the notes of the place that
 * stores it, and whether it is a save at all. Documents are turned into text and parsed again to
 * show what is really stored.
 */
using SaveDocument = Tarrowind.GameCore.Features.Save.Save;

namespace Tarrowind.GameCore.Tests.Save;

public class SaveDocumentTests
{
    /// <summary>
    /// The sources have an order: save_meta gives 50 although saveTime says 120, then comes
    /// saveTime, then the first number of "tt". Without any of them the time is null.
    /// </summary>
    [Theory]
    [InlineData("{\"gm\": 1, \"save_meta\": {\"save_time\": 50, \"player_id\": \"7\"}, \"saveTime\": 120}", 50)]
    [InlineData("{\"gm\": 1, \"saveTime\": 120}", 120)]
    [InlineData("{\"gm\": 1, \"ftrs\": {\"chrnmtr\": {\"tt\": \"15|-392360997|392361003\"}}}", 15)]
    [InlineData("{\"gm\": 1, \"ftrs\": {\"chrnmtr\": {}}}", null)]
    public void Saves_of_all_ages_tell_how_long_the_player_has_lived(string text, int? seconds)
    {
        var save = new SaveDocument(text);

        Assert.Equal(seconds, save.SaveMetaInfoOrFallback?.SaveTime);
        // AsString writes the time as current meta info, so no fallback is needed afterwards.
        Assert.Equal(seconds, new SaveDocument(save.AsString).SaveMetaInfo?.SaveTime);
    }

    [Fact]
    public void What_a_location_notes_is_kept_with_the_save_until_it_notes_something_else()
    {
        var save = new SaveDocument("{\"gm\": 1, \"saveTime\": 120, \"service_meta\": [7]}");
        Assert.Equal(7, new SaveDocument(save.AsString).ServiceMetaInfo!.ServiceMetaData[0].AsInt());

        save = new SaveDocument(save.ExtendWithServiceMetaInfo(new SaveServiceMetaInfo("attic", 5)).AsString);

        Assert.Equal((120, "attic", 5), (save.SaveMetaInfo!.SaveTime, save.ServiceMetaInfo!.Place, save.ServiceMetaInfo.Written));
    }

    /// <summary>
    /// An empty "gm" object is enough, but null isn't.
    /// </summary>
    [Theory]
    [InlineData("{\"gm\": {}}", true)]
    [InlineData("{\"gm\": null}", false)]
    [InlineData("{\"ftrs\": {}}", false)]
    [InlineData("{\"gm\": {}", false)]
    [InlineData("[]", false)]
    [InlineData("a letter", false)]
    [InlineData("", false)]
    public void Only_a_document_with_the_part_of_the_game_is_a_save(string text, bool isSave) =>
        Assert.Equal(isSave, new SaveValidator("gm").Validate(new SaveDocument(text)));
}
