/*
 * Shows a sticker's picture and description with a single button to accept it.
 */
using Tarrowind.GameCore.Ui.Alerts;

namespace Tarrowind.Clans.Screens.Alerts;

/// <summary>Presents a sticker that the player has received.</summary>
public sealed class NewStickerAlert : Alert
{
    public NewStickerAlert(StickersStorage stickers, string stickerId, Phrase description)
    {
        Icon = Sprites.Clans.Icons.Smile;
        Title = Texts.KrgcUiStickerTitle;
        BackAnswer = new AlertButton(Texts.KrgcUiStickerAccept, null, ButtonLook.Go);
        Answers = [BackAnswer];
        // Looks the sticker up whenever the content is built, so each view gets its own picture.
        // An unknown id gives a null sprite.
        Content = _ => new Award(stickers.GetStickerData(stickerId)?.Picture, description, isNew: true);
    }
}
