using System.Numerics;
using System.Text.Json;
using Tarrowind.Engine.Hosting;
using Tarrowind.Engine.Time;

namespace Tarrowind.Engine.Figures;

/// <summary>Reads how puppets stand and move. <c>content/figures/README.md</c> explains the files to those who write them.</summary>
internal sealed class ClipReader(string folder, Problems problems)
{
    private static readonly JsonDocumentOptions Lenient = new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    private readonly Dictionary<string, JsonElement?> files = [];

    /// <summary>Parts that a file names, and where it does so first; null when a puppet that uses the file has such a part.</summary>
    private readonly Dictionary<(string File, string Part), string?> named = [];

    /// <summary>Gives a puppet its stance and its clips.</summary>
    /// <returns>The other puppets that show the same person.</returns>
    public IReadOnlyList<string> Read(Puppet puppet)
    {
        if (Open(puppet.Name) is not { } own)
            return [];

        var file = puppet.Name;
        Try(file, "stance", () =>
        {
            if (own.TryGetProperty("stance", out var stance))
                Pose(stance, new Place(file, "stance", puppet), puppet.Stance, null);
        });

        if (own.TryGetProperty("skins", out var skins))
            foreach (var skin in skins.EnumerateObject())
                Try(file, $"skin {skin.Name}", () =>
                    puppet.Skins[skin.Name] = Skin.Read(skin.Value, puppet, other => File.ReadAllText(Path.Combine(folder, other))));

        // Clips of its own come first; what they leave out is like that of others.
        JsonElement? book = own;
        var seen = new HashSet<string>();
        while (book is { } current && seen.Add(file))
        {
            if (current.TryGetProperty("clips", out var clips))
                foreach (var clip in clips.EnumerateObject())
                    if (!puppet.Clips.ContainsKey(clip.Name))
                        Try(file, clip.Name, () => puppet.Clips[clip.Name] = Clip(clip.Value, new Place(file, clip.Name, puppet)));

            if (!current.TryGetProperty("like", out var like))
                break;
            file = like.GetString()!;
            book = Open(file);
        }

        return own.TryGetProperty("views", out var views) ? [.. views.EnumerateArray().Select(view => view.GetString()!)] : [];
    }

    /// <summary>A file may serve several puppets, so only what none of them has is a mistake.</summary>
    public void ReportUnknownParts()
    {
        foreach (var ((file, part), clip) in named)
            if (clip != null)
                problems.Add($"figures/{file}.json", $"{clip} names the part {part}, which the drawing does not have");
    }

    private JsonElement? Open(string name)
    {
        if (files.TryGetValue(name, out var known))
            return known;

        var path = Path.Combine(folder, name + ".json");
        try
        {
            return files[name] = JsonDocument.Parse(File.ReadAllText(path), Lenient).RootElement;
        }
        catch (Exception error) when (error is IOException or JsonException)
        {
            problems.Add($"figures/{name}.json", File.Exists(path) ? error.Message : "is missing");
            return files[name] = null;
        }
    }

    private void Try(string file, string what, Action read)
    {
        try
        {
            read();
        }
        catch (Exception error) when (error is FormatException or InvalidOperationException or IOException)
        {
            problems.Add($"figures/{file}.json", $"{what}: {error.Message}");
        }
    }

    private Clip Clip(JsonElement clip, Place place)
    {
        var puppet = place.Puppet;
        Joint[] stance = [.. puppet.Stance];
        if (clip.TryGetProperty("stance", out var own))
            Pose(own, place, stance, null);

        var (seconds, blend) = (0f, 0f);
        JsonElement? poses = null, sway = null;
        Steps? steps = null;
        float[] blinks = [];
        foreach (var property in clip.EnumerateObject())
        {
            switch (property.Name)
            {
                case "stance": break;
                case "seconds": seconds = Number(property); break;
                case "blend": blend = Number(property); break;
                case "poses": poses = property.Value; break;
                case "sway": sway = property.Value; break;
                case "steps": steps = Steps(property.Value); break;
                case "blinks": blinks = [.. property.Value.EnumerateArray().Select(second => second.GetSingle())]; break;
                default: throw Unknown(property);
            }
        }

        if (poses is { } list)
            return Gesture(list, place, stance, blend);
        if (sway is not { } swings || seconds <= 0)
            throw new FormatException("needs \"poses\", or \"sway\" and \"seconds\"");

        var postures = swings.EnumerateArray().Select(pose =>
        {
            Joint[] joints = [.. puppet.Parts.Select(_ => Joint.AsDrawn)];
            Pose(pose, place, joints, null);
            return joints.Select((joint, part) => joint.On(stance[part])).ToArray();
        }).ToArray();
        return new Sway(puppet, seconds, postures) { Blend = blend, Steps = steps, Blinks = blinks };
    }

    private Gesture Gesture(JsonElement list, Place place, Joint[] stance, float blend)
    {
        var poses = new List<Gesture.Pose> { new(0, 0, Ease.Linear, stance, place.Puppet.Drawn) };
        var cues = new List<Cue>();
        foreach (var pose in list.EnumerateArray())
        {
            var begin = poses[^1].Until;
            var timing = new Timing();
            Joint[] joints = [.. stance];
            List<int> drawn = [.. place.Puppet.Drawn];
            Pose(pose, place, joints, property =>
            {
                switch (property.Name)
                {
                    case "in": timing.In = Number(property); return true;
                    case "hold": timing.Hold = Number(property); return true;
                    case "ease": timing.Ease = Named<Ease>(property); return true;
                    case "event": cues.Add(new Cue(begin, property.Value.GetString()!)); return true;
                    case "show" or "hide" or "front":
                        foreach (var name in property.Value.EnumerateArray())
                            foreach (var part in PartsOf(name.GetString()!, place))
                                Draw(property.Name, part, drawn);
                        return true;
                    default: return false;
                }
            });
            poses.Add(new Gesture.Pose(begin + timing.In, begin + timing.In + timing.Hold, timing.Ease, joints, [.. drawn]));
        }

        return new Gesture(place.Puppet, [.. poses]) { Blend = blend, Cues = [.. cues] };
    }

    /// <summary>Writes what a pose says about parts into <paramref name="joints"/>; <paramref name="other"/> takes the rest.</summary>
    private void Pose(JsonElement pose, Place place, Joint[] joints, Func<JsonProperty, bool>? other)
    {
        foreach (var property in pose.EnumerateObject())
        {
            if (other?.Invoke(property) == true)
                continue;
            if (property.Value.ValueKind != JsonValueKind.Array)
                Set(property.Name, property.Value);
            else
            {
                // Limbs of two parts: [upper, lower].
                Set(property.Name + "-upper", property.Value[0]);
                Set(property.Name + "-lower", property.Value[1]);
            }
        }

        void Set(string part, JsonElement value)
        {
            if (Find(place, part) is { } index)
                joints[index] = JointOf(value, part);
        }
    }

    /// <summary>A part, or both of a limb, in their drawing order.</summary>
    private IEnumerable<int> PartsOf(string name, Place place)
    {
        string[] names = place.Puppet.IndexOf(name + "-upper") >= 0 ? [name + "-lower", name + "-upper"] : [name];
        foreach (var part in names)
            if (Find(place, part) is { } index)
                yield return index;
    }

    private int? Find(Place place, string part)
    {
        var index = place.Puppet.IndexOf(part);
        if (index >= 0)
            named[(place.File, part)] = null;
        else
            named.TryAdd((place.File, part), place.Clip);
        return index >= 0 ? index : null;
    }

    private static Joint JointOf(JsonElement value, string part)
    {
        if (value.ValueKind == JsonValueKind.Number)
            return Joint.AsDrawn with { Turn = value.GetSingle() };
        if (value.ValueKind != JsonValueKind.Object)
            throw new FormatException($"{part} should be a number of degrees or an object");

        var joint = Joint.AsDrawn;
        foreach (var property in value.EnumerateObject())
        {
            joint = property.Name switch
            {
                "turn" => joint with { Turn = Number(property) },
                "x" => joint with { Move = joint.Move with { X = Number(property) } },
                "y" => joint with { Move = joint.Move with { Y = Number(property) } },
                "size" => joint with { Size = joint.Size * Number(property) },
                // Lower is wider, as with everything soft.
                "squash" => joint with { Size = joint.Size * new Vector2(1 / Number(property), Number(property)) },
                "alpha" => joint with { Alpha = Number(property) },
                _ => throw Unknown(property),
            };
        }

        return joint;
    }

    private static Steps Steps(JsonElement value)
    {
        var steps = new Steps(0, 0.5f, 3, 25, Vector2.UnitX);
        foreach (var property in value.EnumerateObject())
        {
            steps = property.Name switch
            {
                "pace" => steps with { Pace = Number(property) },
                "ground" => steps with { Ground = Number(property) },
                "lift" => steps with { Lift = Number(property) },
                "roll" => steps with { Roll = Number(property) },
                "along" => steps with { Along = new Vector2(property.Value[0].GetSingle(), property.Value[1].GetSingle()) },
                _ => throw Unknown(property),
            };
        }

        return steps;
    }

    private static void Draw(string how, int part, List<int> drawn)
    {
        drawn.Remove(part);
        if (how == "front")
            drawn.Add(part);
        else if (how == "show")
            drawn.Insert(drawn.FindIndex(above => above > part) is >= 0 and var place ? place : drawn.Count, part);
    }

    private static float Number(JsonProperty property) => property.Value.ValueKind == JsonValueKind.Number
        ? property.Value.GetSingle()
        : throw new FormatException($"\"{property.Name}\" should be a number");

    private static T Named<T>(JsonProperty property) where T : struct, Enum => Enum.TryParse<T>(property.Value.GetString(), out var value)
        ? value
        : throw new FormatException($"\"{property.Name}\" should be one of {string.Join(", ", Enum.GetNames<T>())}");

    private static FormatException Unknown(JsonProperty property) => new($"\"{property.Name}\" means nothing here");

    /// <summary>What is being read, for whom.</summary>
    private readonly record struct Place(string File, string Clip, Puppet Puppet);

    private struct Timing()
    {
        public float In, Hold;
        public Ease Ease = Ease.InOutSine;
    }
}
