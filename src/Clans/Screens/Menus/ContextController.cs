namespace Tarrowind.Clans.Screens.Menus;

/// <summary>Shows one context menu at a time over a panel. A press outside the menu or the back key closes it.</summary>
public sealed class ContextController : Widget, IPressHandler
{
    private const float FadeSeconds = 0.2f, Margin = 4;

    private readonly ClanCore core;
    private MenuController? list;

    public ContextController(ClanCore core)
    {
        this.core = core;
        Anchor = Anchor.Fill;
        IsHitTarget = true;
        HitShape = static _ => true;
        Active = false;
        AddComponent(new BackKey(() =>
        {
            var wasOpen = Menu != null;
            Close();
            return wasOpen;
        }));
    }

    /// <summary>The open menu; null even while one is still fading out.</summary>
    public Menu? Menu { get; private set; }

    /// <summary>Opens a menu from a screen position towards the middle. Ignored if it has no items, or one is open.</summary>
    public void ShowContextMenu(Menu menu, Vector2 screenPosition)
    {
        if (Menu != null || menu.Items.Count == 0 || IsGone)
            return;

        Menu = menu;
        Active = true;
        IsHitTestVisible = true;
        Interactable = true;
        Alpha = 0;
        BringToFront();
        list?.Destroy();
        list = Add(new MenuController(core, menu, OnItemSelected));

        var at = FromScreen(screenPosition);
        var pivot = new Vector2(at.X < Width / 2 ? 0 : 1, at.Y < Height / 2 ? 0 : 1);
        var margin = new Vector2(Margin);
        list.Anchor = Anchor.BottomLeft with { Pivot = pivot };
        list.Position = Vector2.Clamp(at, margin + pivot * list.Size, Size - margin - (Vector2.One - pivot) * list.Size);
        list.Scale = new Vector2(0.85f);
        list.ScaleTo(1, FadeSeconds).With(Ease.OutBack).InRealTime();
        this.KillTweens();
        this.FadeTo(1, FadeSeconds).InRealTime();
    }

    public void Close()
    {
        if (Menu == null)
            return;

        Menu = null;
        IsHitTestVisible = false;
        Interactable = false;
        this.KillTweens();
        this.FadeTo(0, FadeSeconds).InRealTime().OnEnd(() => Active = false);
    }

    void IPressHandler.Pressed(PointerEvent pointer) => Close();

    private void OnItemSelected(MenuItem item)
    {
        Close();
        item.OnSelect();
    }
}
