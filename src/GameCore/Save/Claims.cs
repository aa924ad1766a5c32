namespace Tarrowind.GameCore.Features.Save;

/// <summary>
/// What the player has asked a server for that is given once. Ours repeats its answer to the same request, others refuse it. So a
/// lost one is asked for again, and this sees to it that each claim is settled once.
/// </summary>
/// <remarks>It lies in the same save as the purse: both are up to date, or both are old.</remarks>
/// <param name="save">Saves the whole game at once.</param>
public sealed class Claims(Action save) : ICoreSaveable
{
    private const string OpenKey = "opn", SettledKey = "sttld";

    // Codes are typed in capital and small letters alike.
    private readonly HashSet<string> open = new(StringComparer.OrdinalIgnoreCase);
    private readonly HashSet<string> settled = new(StringComparer.OrdinalIgnoreCase);

    string ICoreSaveable.SaveKey => "clms";

    public bool IsSettled(string claim) => settled.Contains(claim);

    /// <returns>What follows the prefix in each claim whose answer has never come.</returns>
    public string[] Open(string prefix) =>
        [.. open.Where(claim => claim.StartsWith(prefix, StringComparison.Ordinal)).Select(claim => claim[prefix.Length..])];

    /// <summary>Asks a server for something, and takes it unless the claim has been settled before.</summary>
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
