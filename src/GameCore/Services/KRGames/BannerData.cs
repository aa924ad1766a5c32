using Tarrowind.GameCore.Ui.Settings;

namespace Tarrowind.GameCore.Services.KRGames;

/// <summary>One of the studio's other games, as described in the banner list.</summary>
public sealed class BannerData(JSONNode node, Preferences preferences)
    : OtherGame(node["name"].TextOr(""), node["link"].TextOr(""))
{
    /// <summary>The server chooses the rest of the key. The prefix makes sure that it can't name another preference.</summary>
    private const string PreferencePrefix = "krgames_opened_";

    public int BannerId { get; } = node["banner_id"].AsInt();

    public string ImagePath { get; } = node["img"].TextOr("");

    public string UrlScheme { get; } = node["url_shema"].TextOr("");

    public override bool IsOld
    {
        get => preferences.Int(PreferencePrefix + UrlScheme) == 1;
        set
        {
            if (UrlScheme != "" && value != IsOld)
                preferences.Set(PreferencePrefix + UrlScheme, value ? 1 : 0);
        }
    }
}
