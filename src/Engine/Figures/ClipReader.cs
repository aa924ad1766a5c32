/*
 * Turns the JSON description of a clip into a Gesture or a Sway for one puppet. Read first settles
 * the stance, then gathers the clip's properties in whatever order they come, and only then picks
 * the kind of clip. Stances, gesture poses and sway postures all pass through Pose, which finds
 * each part by name and overwrites its transform in the caller's array. An unknown property of a
 * clip, a transform or the steps is an error, but an unknown name among the parts of a pose is
 * skipped.
 */
using System.Text.Json;

namespace Tarrowind.Engine.Figures;

/// <summary>Reads one clip for one puppet.</summary>
/// <param name="find">Returns the index of a part in the puppet, or -1.</param>
internal sealed class ClipReader(Puppet puppet, Func<string, int> find)
{
    /// <summary>Applies the stance of a clip or a whole figure, if it has one, to the given stance.</summary>
    public void Stand(JsonElement owner, PartTransform[] stance)
    {
        // Overwrites only the parts that the stance names, each as a whole: a part given just a
        // turn loses any earlier move or size.
        if (owner.TryGetProperty("stance", out var own))
            Pose(own, stance);
    }

    /// <exception cref="FormatException">Something in the clip is wrong; the message says what.</exception>
    public Clip Read(JsonElement clip)
    {
        // A copy, as Stand writes into the array and the puppet's own stance must keep its values.
        PartTransform[] stance = [.. puppet.Stance];
        Stand(clip, stance);

        var seconds = 0f;
        var blend = 0f;
        JsonElement? poses = null, sway = null;
        Steps? steps = null;
        float[] blinks = [];
        foreach (var property in clip.EnumerateObject())
        {
            switch (property.Name)
            {
                // Already applied by Stand; listed here so that it doesn't count as unknown.
                case "stance": break;
                case "seconds": seconds = Number(property); break;
                case "blend": blend = Number(property); break;
                case "poses": poses = property.Value; break;
                case "sway": sway = property.Value; break;
                case "steps": steps = ReadSteps(property.Value); break;
                case "blinks": blinks = [.. property.Value.EnumerateArray().Select(second => second.GetSingle())]; break;
                default: throw Unknown(property);
            }
        }

        // Poses take precedence. Their own times make up the duration, so "seconds" plays no part
        // in a gesture.
        if (poses is { } list)
            return ReadGesture(list, stance, blend);
        // Sway divides by its duration, so it must be above zero.
        if (sway is not { } swings || seconds <= 0)
            throw new FormatException("needs \"poses\", or \"sway\" and \"seconds\"");

        var postures = swings.EnumerateArray().Select(pose =>
        {
            // Unlike the poses of a gesture, which replace the stance, those of a sway are
            // relative to it: they start from AsDrawn and are then put on the stance, part by
            // part.
            PartTransform[] transforms = [.. stance.Select(_ => PartTransform.AsDrawn)];
            Pose(pose, transforms);
            return transforms.Select((transform, part) => transform.On(stance[part])).ToArray();
        }).ToArray();
        return new Sway(puppet, seconds, postures) { Blend = blend, Steps = steps, Blinks = blinks };
    }

    private Gesture ReadGesture(JsonElement list, PartTransform[] stance, float blend)
    {
        // The stance, reached and left at 0, gives the first listed pose something to move from.
        // Gesture never holds it, because at time 0 it is already on the way to the next pose.
        var poses = new List<Gesture.Pose> { new(0, 0, Ease.Linear, stance, puppet.Drawn) };
        var cues = new List<Cue>();
        foreach (var pose in list.EnumerateArray())
        {
            // Each pose starts when the one before is left. With "in" 0.2 and "hold" 0.5, the
            // first is reached at 0.2 and left at 0.7; a second with "in" 0.3 is then reached at
            // 1.0. Without "in", a pose is taken at once.
            var begin = poses[^1].Until;
            var way = 0f;
            var hold = 0f;
            var ease = Ease.InOutSine;
            // Every pose starts afresh from the stance and the usual drawing order, so whatever
            // should last from the previous pose must be repeated.
            PartTransform[] transforms = [.. stance];
            List<int> drawn = [.. puppet.Drawn];
            Pose(pose, transforms, property =>
            {
                switch (property.Name)
                {
                    case "in": way = Number(property); break;
                    case "hold": hold = Number(property); break;
                    case "ease": ease = Named<Ease>(property); break;
                    // Timed to the start of the movement into this pose, not to its arrival.
                    case "event": cues.Add(new Cue(begin, property.Value.GetString()!)); break;
                    case "show" or "hide" or "front": Draw(property, drawn); break;
                    default: return false;
                }

                return true;
            });
            poses.Add(new Gesture.Pose(begin + way, begin + way + hold, ease, transforms, [.. drawn]));
        }

        // An empty list ends here too, as it leaves only the starting pose.
        return poses[^1].Until > 0
            ? new Gesture(puppet, [.. poses]) { Blend = blend, Cues = [.. cues] }
            : throw new FormatException("takes no time");
    }

    /// <summary>Reads a pose's parts into the transforms, leaving out what <paramref name="isOther"/> handles.</summary>
    private void Pose(JsonElement pose, PartTransform[] transforms, Func<JsonProperty, bool>? isOther = null)
    {
        foreach (var property in pose.EnumerateObject())
        {
            if (isOther?.Invoke(property) == true)
                continue;
            if (property.Value.ValueKind != JsonValueKind.Array)
                Set(property.Name, property.Value);
            else
            {
                // Limbs of two parts: [upper, lower].
                var (upper, lower) = Pair(property);
                Set(property.Name + "-upper", upper);
                Set(property.Name + "-lower", lower);
            }
        }

        void Set(string part, JsonElement value)
        {
            // Parts that this puppet lacks are passed over, and their values are not even read.
            if (find(part) is >= 0 and var index)
                transforms[index] = ReadTransform(value, part);
        }
    }

    private void Draw(JsonProperty how, List<int> drawn)
    {
        foreach (var name in how.Value.EnumerateArray())
        {
            // The lower part of a limb is drawn first: the sleeve hides the elbow.
            var part = name.GetString()!;
            // A limb's plain name stands for both of its halves.
            string[] parts = puppet.IndexOf(part + "-upper") >= 0 ? [part + "-lower", part + "-upper"] : [part];
            foreach (var index in parts.Select(find).Where(index => index >= 0))
            {
                // Taken out first, so that no part is drawn twice; "hide" needs no more. "front"
                // puts it last, over everything else, while "show" puts it before the first part
                // with a higher index: 3 goes into 0, 2, 5 as 0, 2, 3, 5.
                drawn.Remove(index);
                if (how.Name == "front")
                    drawn.Add(index);
                else if (how.Name == "show")
                    drawn.Insert(drawn.FindIndex(above => above > index) is >= 0 and var below ? below : drawn.Count, index);
            }
        }
    }

    private static PartTransform ReadTransform(JsonElement value, string part)
    {
        // A bare number is short for an object with only "turn".
        if (value.ValueKind == JsonValueKind.Number)
            return PartTransform.AsDrawn with { Turn = value.GetSingle() };
        if (value.ValueKind != JsonValueKind.Object)
            throw new FormatException($"{part} should be a number of degrees or an object");

        var transform = PartTransform.AsDrawn;
        foreach (var property in value.EnumerateObject())
        {
            // "size" and "squash" multiply, so both can be given in either order. A squash of 0.8
            // makes the part 1.25 times as wide and 0.8 times as high.
            transform = property.Name switch
            {
                "turn" => transform with { Turn = Number(property) },
                "x" => transform with { Move = transform.Move with { X = Number(property) } },
                "y" => transform with { Move = transform.Move with { Y = Number(property) } },
                "size" => transform with { Size = transform.Size * Number(property) },
                // What is pressed flat gets wider, as soft things do.
                "squash" => transform with { Size = transform.Size * new Vector2(1 / Number(property), Number(property)) },
                "alpha" => transform with { Alpha = Number(property) },
                _ => throw Unknown(property),
            };
        }

        return transform;
    }

    private static Steps ReadSteps(JsonElement value)
    {
        // Without a "pace" the steps cover no ground: the feet only rise and roll on the spot.
        var steps = new Steps(0, 0.5f, 3, 25, Vector2.UnitX);
        foreach (var property in value.EnumerateObject())
        {
            steps = property.Name switch
            {
                "pace" => steps with { Pace = Number(property) },
                "ground" => steps with { Ground = Number(property) },
                "lift" => steps with { Lift = Number(property) },
                "roll" => steps with { Roll = Number(property) },
                "along" when Pair(property) is var (x, y) => steps with { Along = new Vector2(x.GetSingle(), y.GetSingle()) },
                _ => throw Unknown(property),
            };
        }

        return steps;
    }

    /// <summary>
    /// Checks the kind first, so that the message can name the property.
    /// </summary>
    private static float Number(JsonProperty property) => property.Value.ValueKind == JsonValueKind.Number
        ? property.Value.GetSingle()
        : throw new FormatException($"\"{property.Name}\" should be a number");

    /// <summary>
    /// Checks only the count. The elements of a limb may be numbers or objects, which ReadTransform
    /// tells apart.
    /// </summary>
    private static (JsonElement First, JsonElement Second) Pair(JsonProperty property) => property.Value.GetArrayLength() == 2
        ? (property.Value[0], property.Value[1])
        : throw new FormatException($"\"{property.Name}\" should have two numbers");

    /// <summary>
    /// Upper and lower case matter; the message lists the accepted names.
    /// </summary>
    private static T Named<T>(JsonProperty property) where T : struct, Enum =>
        Enum.TryParse<T>(property.Value.GetString(), out var value)
            ? value
            : throw new FormatException($"\"{property.Name}\" should be one of {string.Join(", ", Enum.GetNames<T>())}");

    private static FormatException Unknown(JsonProperty property) => new($"\"{property.Name}\" means nothing here");
}
