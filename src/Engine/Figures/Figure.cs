namespace Tarrowind.Engine.Figures;

/// <summary>
/// A character on the stage: a puppet with the clip that it plays. Its feet are at its position, and by default it faces
/// right. While it is hidden it stands still; shown again, it restarts its clip.
/// </summary>
public sealed class Figure(FigureId id) : SceneObject, ILateUpdate
{
    private readonly List<Track> queue = [];
    private readonly List<Posture> postures = [];
    private readonly List<Bone> bones = [];
    private Puppet? puppet;
    private Posture? posture;
    private Sprite?[] sprites = [];
    private string skin = Puppet.FirstSkin;

    /// <summary>A named event of the clip, raised after that frame's updates.</summary>
    public event Action<string>? Event;

    /// <summary>Raised when a round of a looping track is over.</summary>
    public event Action<Track>? Looped;

    /// <summary>Raised when a track that doesn't loop is over. Unless another follows, the figure keeps its last pose.</summary>
    public event Action<Track>? Ended;

    /// <summary>What it plays now; null while it only stands.</summary>
    public Track? Track { get; private set; } = new("idle", loops: true);

    /// <summary>The speed of its animation: 0 freezes it.</summary>
    public float TimeScale { get; set; } = 1;

    public bool FacesLeft { get; set; }

    public Color Tint { get; set; } = Color.White;

    /// <summary>How much it flashes, from 0 to 1. Its outline stays dark.</summary>
    public float Light { get; set; }

    /// <summary>The same puppet in other colours or with other parts. "1" is how it is drawn.</summary>
    public string Skin
    {
        get => skin;
        set
        {
            skin = value;
            sprites = [];
        }
    }

    private Puppet? Puppet => puppet ??= StageOrNone?.Library.Puppets.Find(id);

    public bool Has(string clip) => Puppet?.Clips.ContainsKey(clip) ?? false;

    /// <summary>Starts a clip at once and clears the queue.</summary>
    public Track Play(string clip, bool loop)
    {
        queue.Clear();
        var track = new Track(clip, loop);
        Begin(track);
        return track;
    }

    /// <summary>Adds a clip to the queue. A looping clip ahead of it stops at the end of its round.</summary>
    public Track Queue(string clip, bool loop)
    {
        if (Track is null)
            return Play(clip, loop);
        var track = new Track(clip, loop);
        queue.Add(track);
        return track;
    }

    /// <summary>Ends all clips, so that the figure just stands.</summary>
    public void Clear()
    {
        queue.Clear();
        Track = null;
    }

    /// <summary>An object that follows a part, for instance to put something in a hand.</summary>
    public Bone Bone(string part)
    {
        var bone = bones.Find(known => known.Name == part);
        if (bone == null)
        {
            bones.Add(bone = Add(new Bone(part)));
            if (IsRunning)
                Stage.Library.Puppets.Expect(part, Puppet!);
        }

        return bone;
    }

    void ILateUpdate.LateUpdate()
    {
        var seconds = Stage.Clock.Delta * TimeScale;
        Advance(seconds);
        Pose(seconds);
    }

    protected override void OnCreated()
    {
        foreach (var bone in bones)
            Stage.Library.Puppets.Expect(bone.Name, Puppet!);
    }

    protected override void OnEnabled()
    {
        if (Track is { } track)
        {
            track.Rewind();
            Begin(track);
        }

        TurnTo(Track?.Clip?.Puppet ?? Puppet!);
        Pose(0);
    }

    protected internal override void Draw(Painter painter)
    {
        if (posture is null)
            return;

        if (sprites.Length == 0)
            sprites = Stage.Library.Puppets.Dress(posture.Puppet, skin, Stage.Library.Art);

        var world = painter.World;
        var alpha = painter.Alpha;
        painter.Alpha *= posture.Alpha;
        var isFading = painter.Alpha < 1 && FadesByItself(posture);
        if (isFading)
            painter.BeginFade(posture.Puppet.Room);

        var whole = painter.Alpha;
        painter.Light = Light;
        var figure = FacesLeft ? Matrix3x2.CreateScale(-1, 1) * world : world;
        foreach (var i in posture.Drawn)
        {
            painter.Alpha = whole * posture.AlphaOf(i);
            if (sprites[i] is { } sprite)
            {
                painter.World = posture.PlaceOf(i) * figure;
                painter.Sprite(sprite, new Rect(-sprite.Pivot.X, -sprite.Pivot.Y, sprite.Size.X, sprite.Size.Y), Tint);
            }
            else
                DrawCarried(painter, posture.Puppet.Parts[i].Name);
        }

        painter.World = world;
        painter.Alpha = alpha;
        painter.Light = 0;
        if (isFading)
            painter.EndFade();
    }

    /// <summary>
    /// Whether the figure needs a layer to fade as one picture. False if only its screen fades: a layer for
    /// each figure would make that stutter.
    /// </summary>
    private bool FadesByItself(Posture shown)
    {
        // Blending two opaque poses gives a hair less than 1.
        const float Opaque = 0.998f;

        for (SceneObject? part = this; part is not (null or Widget); part = part.Parent)
            if (part.Alpha < Opaque)
                return true;
        return shown.Alpha < Opaque;
    }

    private void DrawCarried(Painter painter, string part)
    {
        for (var i = 0; i < bones.Count; i++)
            if (bones[i].Name == part)
                painter.Paint(bones[i]);
    }

    private void Begin(Track track)
    {
        var last = Track;
        Track = track;
        if (Puppet is not { } known)
            return;

        var clip = Stage.Library.Puppets.Find(known, track.Name);
        if (clip is Sway)
            track.ClipTime = clip.Duration * PhaseAfter(last);
        track.Clip = clip;
        if (posture?.Puppet == clip.Puppet)
            posture.BlendFor(clip.Blend);
        else
            TurnTo(clip.Puppet);
    }

    /// <summary>
    /// Where a sway begins, as a fraction of its duration. After another sway it keeps the rhythm, so legs don't jump when a
    /// runner turns. Otherwise it begins anywhere, as neighbours must not breathe in step.
    /// </summary>
    private float PhaseAfter(Track? last) => last?.Clip is Sway sway
        ? last.ClipTime / sway.Duration
        : MathF.Abs(Position.X * 0.618f + Position.Y * 0.414f) % 1;

    private void TurnTo(Puppet view)
    {
        posture = postures.Find(known => known.Puppet == view);
        if (posture == null)
            postures.Add(posture = new Posture(view));
        posture.Forget();
        sprites = [];
    }

    /// <summary>Advances the track, and the next ones if it ends. Event handlers may replace the tracks meanwhile.</summary>
    private void Advance(float seconds)
    {
        while (Track is { Clip: { } clip } track)
        {
            var from = track.ClipTime;
            var left = track.Advance(seconds);
            foreach (var cue in clip.Cues)
            {
                if (cue.Time < from || cue.Time >= track.ClipTime)
                    continue;
                Event?.Invoke(cue.Name);
                if (Track != track)
                    return;
            }

            if (left is null)
                return;

            (track.Loops ? Looped : Ended)?.Invoke(track);
            if (Track != track)
                return;

            if (queue.Count > 0)
            {
                var next = queue[0];
                queue.RemoveAt(0);
                Begin(next);
            }
            else if (track.Loops)
                track.ClipTime = 0;
            else
                return;
            seconds = left.Value;
        }
    }

    private void Pose(float seconds)
    {
        if (posture is null)
            return;

        posture.Take(Track?.Clip, Track?.ClipTime ?? 0, seconds);
        for (var i = 0; i < bones.Count; i++)
            Follow(bones[i], posture);
    }

    private void Follow(Bone bone, Posture at)
    {
        var part = at.Puppet.IndexOf(bone.Name);
        if (part < 0)
            return;
        var position = Vector2.Transform(at.Puppet.Parts[part].Pivot, at.PlaceOf(part));
        bone.Position = FacesLeft ? position with { X = -position.X } : position;
    }
}
