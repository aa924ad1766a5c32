namespace Tarrowind.GameCore.Features.Save;

/// <summary>
/// Keeps track of claims that a server grants only once, such as bonus codes. A claim whose answer was lost is made again, but
/// never granted twice: our server repeats its answer, others refuse.
/// </summary>
/// <remarks>Stored in the same save as the player's money, so the two always match.</remarks>
/// <param name="save">Saves the whole game immediately.</param>
public sealed class Claims(Action save) : ICoreSaveable
{
    private const string OpenKey = "opn", SettledKey = "sttld";

    // Players type codes in upper or lower case.
    private readonly HashSet<string> open = new(StringComparer.OrdinalIgnoreCase);
    private readonly HashSet<string> settled = new(StringComparer.OrdinalIgnoreCase);

    string ICoreSaveable.SaveKey => "clms";

    public bool IsSettled(string claim) => settled.Contains(claim);

    /// <returns>The claims with this prefix that are still unanswered, without the prefix.</returns>
    public string[] Open(string prefix) =>
        [.. open.Where(claim => claim.StartsWith(prefix, StringComparison.Ordinal)).Select(claim => claim[prefix.Length..])];

    /// <summary>Claims something from a server and gives it to the player, unless the claim is already settled.</summary>
    /// <param name="take">Gives the player what the server has granted. The game is saved afterwards.</param>
    public async Task<Reply<T>> Ask<T>(string claim, Func<Task<Reply<T>>> ask, Action<T> take)
    {
        if (IsSettled(claim))
            return Failure.Unknown;
        if (open.Add(claim))
            save();
        var reply = await ask();
        if (reply.Succeeded && settled.Add(claim))
        {
            open.Remove(claim);
            take(reply.Value!);
            save();
        }
        else if (reply.Failure is { IsRefusal: true })
            open.Remove(claim);
        return reply;
    }

    JSONNode ICoreSaveable.GenerateSaveData() => JSONNode.Of((OpenKey, ToJson(open)), (SettledKey, ToJson(settled)));

    void ICoreSaveable.PrepareFromSave(JSONNode saveData)
    {
        Read(open, saveData[OpenKey]);
        Read(settled, saveData[SettledKey]);
    }

    private static JSONNode ToJson(IEnumerable<string> claims) => JSONNode.Array(claims.Select(static claim => (JSONNode)claim));

    private static void Read(HashSet<string> claims, JSONNode saved)
    {
        claims.Clear();
        claims.UnionWith(saved.Select(static claim => claim.Text).OfType<string>());
    }
}
