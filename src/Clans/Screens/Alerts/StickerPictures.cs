using System.Runtime.CompilerServices;

namespace Tarrowind.Clans.Model.Chat.Stickers;

public static class StickerPictures
{
    private static readonly ConditionalWeakTable<StickerData, Sprite?> drawn = [];

    extension(StickerData sticker)
    {
        /// <summary>Drawn when it is first asked for, and kept as long as the sticker. Null when the pack lacks it.</summary>
        public Sprite? Picture => drawn.GetValue(sticker, static sticker => sticker.Bundle.LoadSprite(sticker.PicturePath));
    }

    extension(StickersStorage storage)
    {
        /// <summary>Reads the loaded stickers on another thread, so that the first message with one costs no frame.</summary>
        public void ReadPicturesAhead()
        {
            StickerData[] stickers = [.. storage.StickersDictionary?.Values ?? []];
            ThreadPool.QueueUserWorkItem(static all => Array.ForEach(all, static one => _ = one.Picture), stickers, false);
        }
    }
}
