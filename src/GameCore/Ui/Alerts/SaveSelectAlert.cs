namespace Tarrowind.GameCore.Ui.Alerts;

/// <summary>The details by which a player recognises a save.</summary>
/// <param name="Seconds">Time from the first launch until the save was made.</param>
/// <param name="Progress">Lines of text.</param>
public readonly record struct SavedProgress(long Seconds, IEnumerable<Phrase> Progress);

/// <summary>Lets the player choose between the progress on this machine and that in the cloud.</summary>
public sealed class SaveSelectAlert : Alert
{
    public SaveSelectAlert(SavedProgress local, SavedProgress cloud, Block? onLocalSelected, Block? onCloudSelected)
    {
        Icon = Sprites.Icons.Cloud;
        Title = Texts.KrgcUiSaveselectTitle;
        Content = view => new Choice(
            new Save(Sprites.Icons.Home, Texts.KrgcUiSaveselectDevice, local, () => view.Close(onLocalSelected)),
            new Save(Sprites.Icons.Cloud, Texts.KrgcUiSaveselectCloud, cloud, () => view.Close(onCloudSelected)));
    }

    /// <summary>Further details that help to choose, one per line.</summary>
    public IEnumerable<Phrase> Notes { init => Message = Phrase.List("\n", value); }

    public static Phrase TextOf(long seconds)
    {
        var time = DateUtils.Duration(seconds);
        return Texts.KrgcDhmFormat(time.Days, time.Hours, time.Minutes);
    }

    /// <summary>Two cards. When one is chosen, both move up to make room for buttons that confirm or cancel the choice.</summary>
    private sealed class Choice : Column
    {
        private const float Seconds = 0.2f, Waiting = -22;

        private readonly Row cards, buttons;
        private Save? chosen;

        public Choice(params Save[] saves)
        {
            Spacing = Theme.WideGap;
            Add(cards = new Row { Spacing = Theme.WideGap, Position = new Vector2(0, Waiting), Children = saves });
            Add(buttons = new Row
            {
                Spacing = Theme.Gap, Alpha = 0, IsHitTestVisible = false,
                Children =
                [
                    new Button(Texts.Cancel, ThinkAgain) { Look = ButtonLook.Neutral, Height = Theme.SmallButton },
                    new Button(Texts.KrgcUiSaveselectContinue, () => chosen?.Keep()) { Height = Theme.SmallButton },
                ],
            });
            foreach (var save in saves)
                save.Clicked += () => Choose(save);
            AddComponent(new BackKey(ThinkAgain));
        }

        private void Choose(Save save)
        {
            if (chosen == null)
                Show(save);
        }

        private void ThinkAgain() => Show(null);

        private void Show(Save? save)
        {
            chosen = save;
            foreach (var card in cards.All<Save>())
                card.Look = save == null ? null : card == save;
            cards.SlideToY(save == null ? Waiting : 0, Seconds).With(Ease.InOutQuad).InRealTime();
            buttons.IsHitTestVisible = save != null;
            buttons.FadeTo(save == null ? 0 : 1, Seconds).InRealTime();
        }
    }

    private sealed class Save : Clickable
    {
        private readonly Column card;

        public Save(SpriteId icon, Phrase place, SavedProgress saved, Action keep)
        {
            Keep = keep;
            Sound = Sounds.Tap;
            Add(card = new Column
            {
                Background = Sprites.Kit.Card, Padding = new Insets(10, 6, 10, 9), MinWidth = 104,
                Children =
                [
                    new Picture(icon) { Width = 34 },
                    new Label(place) { Style = Theme.Name },
                    .. saved.Progress.Select(static line => new Label(line) { Style = Theme.Text }),
                    new Label(Texts.KrgcUiSaveselectTime) { Style = Theme.Note },
                    new Label(TextOf(saved.Seconds)) { Style = Theme.Text },
                ],
            });
        }

        public Action Keep { get; }

        /// <summary>Whether this save is the chosen one; null while none is chosen.</summary>
        public bool? Look
        {
            set
            {
                card.Background = value == true ? Sprites.Kit.CardSelected : Sprites.Kit.Card;
                card.Alpha = value == false ? 0.45f : 1;
            }
        }
    }
}
