/*
 * Describes a context menu as plain data, apart from the widgets that draw it. Callers chain the
 * Builder's methods, each of which appends a row, and finish with Build. The player header is the
 * exception to that order, as it goes to the front. Every item carries the action to run when it
 * is chosen.
 */
namespace Tarrowind.Clans.Screens.Menus;

/// <summary>
/// ContextController closes the menu before it calls OnSelect, so the action can open another menu.
/// </summary>
public abstract record MenuItem(Action OnSelect);

/// <summary>A menu's header: the player whom it is about.</summary>
public sealed record ProfileMenuItem(string PlayerId, Action OnSelect) : MenuItem(OnSelect);

/// <summary>
/// TextColor applies to the text only; the icon keeps its own colours.
/// </summary>
public sealed record IconTextMenuItem(SpriteId Icon, Phrase Text, Color TextColor, Action OnSelect) : MenuItem(OnSelect);

/// <summary>The items of a context menu, from top to bottom.</summary>
public sealed class Menu(IReadOnlyList<MenuItem> items)
{
    public IReadOnlyList<MenuItem> Items => items;

    /// <summary>Builds a menu. Knows the icon, text and colour of each standard action.</summary>
    public sealed class Builder
    {
        private readonly List<MenuItem> items = [];

        /// <summary>Sets the menu's header to this player.</summary>
        /// <param name="withDefaultItem">Whether to add a row with the same action.</param>
        public Builder AddPlayerMenuItem(string playerId, Action onSelect, bool withDefaultItem)
        {
            // A menu has at most one header, so a new one replaces the old.
            items.RemoveAll(static item => item is ProfileMenuItem);
            // Goes first even if rows were added before it: a kick row and then a player give the
            // header, then the kick row.
            items.Insert(0, new ProfileMenuItem(playerId, onSelect));
            // Unlike the header, the default row is appended at the end, so call this method first
            // to have it on top.
            return withDefaultItem ? AddProfileItem(onSelect) : this;
        }

        public Builder AddProfileItem(Action onSelect) => Add(Sprites.Clans.Icons.Person, Texts.ClansCmProfile, onSelect);

        public Builder AddAnswerItem(Action onSelect) => Add(Sprites.Icons.Chat, Texts.ClansCmAnswer, onSelect);

        public Builder AddPromoteItem(Action onSelect) => Add(Sprites.Clans.Icons.Moderator, Texts.ClansCmPromote, onSelect);

        public Builder AddDemoteItem(Action onSelect) => Add(Sprites.Clans.Icons.People, Texts.ClansCmDemote, onSelect);

        /// <summary>
        /// Bypasses Add to get the warning colour instead of the usual ink.
        /// </summary>
        public Builder AddKickItem(Action onSelect) =>
            AddCustomMenuItem(Sprites.Icons.Cross, Texts.ClansCmKick, Theme.Fault, onSelect);

        public Builder AddClanItem(Action onSelect) => Add(Sprites.Icons.ShieldPeople, Texts.ClansCmClan, onSelect);

        public Builder AddPinMessageItem(Action onSelect) => Add(Sprites.Icons.Pin, Texts.ClansCmPin, onSelect);

        public Builder AddUnpinMessageItem(Action onSelect) => Add(Sprites.Icons.Pin, Texts.ClansCmUnpin, onSelect);

        public Builder AddExpandPinnedMessageItem(Action onSelect) => Add(Sprites.Icons.Scroll, Texts.ClansCmExpand, onSelect);

        public Builder AddCustomMenuItem(SpriteId icon, Phrase text, Color textColor, Action onSelect)
        {
            items.Add(new IconTextMenuItem(icon, text, textColor, onSelect));
            return this;
        }

        /// <summary>
        /// Copies the list, so further calls on the builder don't change a menu that is already
        /// built.
        /// </summary>
        public Menu Build() => new([.. items]);

        private Builder Add(SpriteId icon, Phrase text, Action onSelect) => AddCustomMenuItem(icon, text, Theme.Ink, onSelect);
    }
}
