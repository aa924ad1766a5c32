namespace Tarrowind.Clans.Screens.Window;

/// <summary>A page of the clans.</summary>
public abstract class ClanFragment : Fragment
{
    /// <summary>The loader stays this long after an answer, so that it doesn't flicker when the answer is quick.</summary>
    private const float LingerSeconds = 0.25f;

    /// <summary>Time between showing a form's loader and sending its request.</summary>
    private const float SubmitDelaySeconds = 0.25f;

    private int lastLoad;
    private bool isSubmitting;

    protected ClanFragment(ClansContext context, Phrase title) : base(title)
    {
        Context = context;
        Body = ClanLayout.AddBody(Frame);
        AddComponent(new Ticker(CloseIfForbidden));
    }

    public abstract ClanFragmentKind Kind { get; }

    public sealed override int FragmentId => FragmentKindUtils.GetFragmentId(Kind);

    public Phrase Title
    {
        get => Frame.Ribbon.Title;
        protected set => Frame.Ribbon.Title = value;
    }

    protected ClansContext Context { get; }

    protected ClanCore Core => Context.Core;

    protected IState State => Context.State;

    /// <summary>
    /// Covers the whole screen, not only the frame. Place the page's widgets in it with <see cref="ClanLayout.FromTop"/>.
    /// </summary>
    protected Widget Body { get; }

    /// <summary>Whether the player may still use the page. If not, it closes: for example, when they lose their role.</summary>
    protected virtual bool IsAllowed => true;

    /// <summary>
    /// Loads the page's content behind the loader; a failure shows an error with a retry. The answer is ignored if the page has
    /// closed or started another load.
    /// </summary>
    /// <param name="operation">For the log.</param>
    protected async Task Load<T>(string operation, Func<Task<Reply<T>>> load, Action<T> show)
    {
        var number = ++lastLoad;
        ShowLoader(default);
        var reply = await load();
        if (IsGone || number != lastLoad)
            return;
        if (Context.Failed(operation, reply))
            ShowError(() => Load(operation, load, show).Forget());
        else
            show(reply.Value!);

        // Not a tween of the page itself: dragging the page by its ribbon kills those.
        Body.Later(LingerSeconds, () =>
        {
            if (number == lastLoad)
                HideLoader();
        }).InRealTime();
    }

    /// <summary>
    /// Sends a form behind the loader, and closes the page once it is accepted; a failure shows an error with a retry.
    /// </summary>
    /// <param name="operation">For the log.</param>
    /// <param name="silentCode">Code of a failure that shows no error, but returns to the form.</param>
    protected void Submit(string operation, Func<Task<Reply<Null>>> request, Block? accepted = null, Phrase banner = default,
        long? silentCode = null)
    {
        // The loader blocks taps, but not the Enter key.
        if (isSubmitting || IsGone)
            return;

        isSubmitting = true;
        ShowLoader(default);
        Body.Later(SubmitDelaySeconds, () => Process().Forget()).InRealTime();

        async Task Process()
        {
            var reply = await request();
            var isSilent = IsGone || !IsAllowed || reply.Code == silentCode;
            var hasFailed = Context.Failed(operation, reply, isSilent ? default : banner);
            if (IsGone)
                return;

            if (!hasFailed)
            {
                accepted.SafeInvoke();
                CloseRequest();
                return;
            }

            isSubmitting = false;
            HideLoader();
            if (!isSilent)
                ShowError(() => Submit(operation, request, accepted, banner, silentCode));
        }
    }

    private void CloseIfForbidden()
    {
        // The form being sent may itself have changed the player's role.
        if (IsAllowed || isSubmitting)
            return;

        Context.Warn(Texts.ClansNotifErrorNoRight);
        CloseRequest();
    }
}
