using Tarrowind.Clans.Chat.World;
using Tarrowind.Clans.Screens.Landing;
using Tarrowind.Clans.Screens.Menus;
using Tarrowind.GameCore.Ui.Screens;

namespace Tarrowind.Clans.Screens.Window;

/// <summary>Opens the three panels of the clans window, and clan pages on the framework's own page stacks.</summary>
public sealed class ClanPanelsController : PanelsController, IClansLayer, IClansOpeners
{
    private readonly ClansContext context;

    public ClanPanelsController(FragmentsSystemFactory fragmentsSystemFactory, Widget root, ClansContext context)
        : base(fragmentsSystemFactory, root)
    {
        this.context = context;
        root.AddComponent(new ClanDropItemViewBuilder(context.Settings));
        fragmentsSystemFactory.FragmentsSystemBuilding += system => system.Clans = this;
    }

    bool IClansOpeners.IsRegistered => context.State is { Registered: true, Initialized: true };

    SpriteId IClansOpeners.Portrait =>
        context.State.Registered ? context.Core.ProfileIcons[context.State.ProfileCache.LocalPlayer.Icon].BigIcon : SpriteId.None;

    /// <summary>Opens the clans window or, if it's open but hidden, shows it again.</summary>
    public void Open()
    {
        if (IsShowed)
            ShowRoot(instant: true);
        else if (context.State.Registered)
            OpenClans();
        else
            OpenRegistration();
    }

    public void OpenClans() => OpenClanPanel(new LandingClanPanel(context));

    public void OpenRegistration() => OpenClanPanel(new PlayerRegisterClanPanel(context, SwitchRegisterToClans));

    public void OpenGlobalChat()
    {
        if (context.State.ClanModules.IsGlobalChatModuleActive && CurrentPanel is not GlobalChatPanel)
            OpenClanPanel(new GlobalChatPanel(context));
    }

    /// <summary>Opens the global chat or, for players who have no name yet, the registration.</summary>
    public void SwitchClansToGlobalChat()
    {
        if (context.State.Registered)
            OpenGlobalChat();
        else
            Open();
    }

    /// <summary>Slides the landing page in while the finished registration slides out.</summary>
    public void SwitchRegisterToClans()
    {
        if (CurrentPanel is not PlayerRegisterClanPanel registration || !context.State.Registered)
            return;
        registration.Close();
        OpenClans();
    }

    void IClansOpeners.ShowFragment(FragmentsSystem fragmentsSystem, ClanFragmentKind kind) =>
        On(fragmentsSystem).ShowFragment(kind);

    void IClansOpeners.ShowClanUpgradesFragment(FragmentsSystem fragmentsSystem) =>
        On(fragmentsSystem).ShowCurrentUserClanUpgrades();

    /// <summary>Opens pages on a stack of the framework's, which has no clan panel and so needs its own context menus.</summary>
    private ClanOpeners On(FragmentsSystem stack)
    {
        var menus = new ContextController(context.Core);
        return (context with { ShowPage = Show, Menus = menus }).Open;

        void Show(Fragment page)
        {
            stack.ShowFragment(page);
            if (menus.Parent == null)
                page.Parent!.Add(menus);
        }
    }

    private void OpenClanPanel(ClanPanel panel)
    {
        panel.Below = CurrentPanel as ClanPanel;
        Open(panel);
    }
}
