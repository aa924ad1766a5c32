using R3;
using Tarrowind.GameCore.Ui.Alerts;

namespace Tarrowind.Clans.Screens.Alerts;

/// <summary>The player was given a sticker.</summary>
public sealed class NewStickerAlert : Alert
{
    public NewStickerAlert(StickersStorage stickers, string stickerId, Phrase description)
    {
        (Icon, Title) = (Sprites.Clans.Icons.Smile, Texts.KrgcUiStickerTitle);
        BackAnswer = new Answer(Texts.KrgcUiStickerAccept, null, ButtonLook.Go);
        Answers = [BackAnswer];
        Content = view =>
        {
            var award = new Award(SpriteId.None, description, isNew: true);
            stickers.OnStickersUpdated += Show;
            stickers.LoadStickersFromCache();
            view.Own(Disposable.Create(() =>
            {
                stickers.OnStickersUpdated -= Show;
                stickers.UnloadCachedStickers();
            }));
            Show();
            return award;

            void Show() => award.Picture.Image = stickers.GetStickerData(stickerId)?.Picture ?? award.Picture.Image;
        };
    }
}
