using SaveDocument = Tarrowind.GameCore.Features.Save.Save;

namespace Tarrowind.GameCore.Tests.Save;

public class SaveDocumentTests
{
    [Theory]
    [InlineData("{\"gm\": 1, \"save_meta\": {\"save_time\": 50, \"player_id\": \"7\"}, \"saveTime\": 120}", 50)]
    [InlineData("{\"gm\": 1, \"saveTime\": 120}", 120)]
    [InlineData("{\"gm\": 1, \"ftrs\": {\"chrnmtr\": {\"tt\": \"15|-392360997|392361003\"}}}", 15)]
    [InlineData("{\"gm\": 1, \"ftrs\": {\"chrnmtr\": {}}}", null)]
    public void Saves_of_all_ages_tell_how_long_the_player_has_lived(string text, int? seconds)
    {
        var save = new SaveDocument(text);

        Assert.Equal(seconds, save.SaveMetaInfoOrFallback?.SaveTime);
        Assert.Equal(seconds, new SaveDocument(save.AsString).SaveMetaInfo?.SaveTime);
    }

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
