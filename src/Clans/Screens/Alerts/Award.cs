namespace Tarrowind.Clans.Screens.Alerts;

/// <summary>A badge or sticker in an alert, with its description below. A new one pops up with sparkles and a sound.</summary>
internal sealed class Award : Column
{
    private const float Box = 92;

    /// <summary>The time that the alert takes to slide in.</summary>
    private const float ArrivalSeconds = 0.2f;

    private readonly Particles sparkles = new(Effects.Sparkles) { Position = new Vector2(Box / 2), Scale = new Vector2(2.4f) };
    private readonly LoadableSpriteView picture;
    private readonly bool isNew;

    public Award(LoadableSprite? sprite, Phrase description, bool isNew)
    {
        this.isNew = isNew;
        Spacing = 4;
        picture = new LoadableSpriteView(sprite) { Anchor = Anchor.Fill };
        Add(new Widget { Width = Box, Height = Box, Children = [sparkles, picture] });
        Add(new Label(description) { Style = Theme.Text, Align = Align.Center, MaxWidth = 220 });
    }

    protected override void OnCreated()
    {
        if (isNew)
            Arrive().Forget();
    }

    private async Task Arrive()
    {
        picture.Scale = Vector2.Zero;
        await WaitFor(Wait.RealSeconds(ArrivalSeconds));
        Stage.Sound.Play(Sounds.Reward);
        picture.ScaleTo(1, 0.45f).With(Ease.OutBack).InRealTime();
        sparkles.Play();
    }
}
