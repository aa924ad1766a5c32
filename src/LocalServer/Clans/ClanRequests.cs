namespace Tarrowind.LocalServer.Clans;

/// <summary>Reads the types of fields that only clans commands have.</summary>
internal static class ClanRequests
{
    extension(Request request)
    {
        /// <summary>A text exactly as the player wrote it. Spaces around it don't count towards its minimum length.</summary>
        public string Words(string name, int minLength, int maxLength)
        {
            var text = request.OptionalText(name, int.MaxValue) ?? "";
            return text.Trim().Length >= minLength && text.Length <= maxLength
                ? text
                : throw new RequestException(ClanErrors.TextRefused, $"{name} must have {minLength} to {maxLength} characters");
        }

        /// <summary>Like <c>Words</c>, but only a single line.</summary>
        public string Title(string name, int minLength, int maxLength)
        {
            var text = request.Words(name, minLength, maxLength);
            return text.Any(static letter => char.IsControl(letter) || letter is '\u2028' or '\u2029')
                ? throw new RequestException(ClanErrors.TextRefused, $"{name} must be one line")
                : text;
        }

        public bool Flag(string name) => request.Integer(name, 0, 1) == 1;

        /// <summary>The country code in lower case; "unk" if the request has none.</summary>
        public string Country(string name) => request.Has(name) ? request.Text(name, 8).ToLowerInvariant() : "unk";

        /// <summary>The country by which to filter a list; null for all.</summary>
        public string? CountryFilter() =>
            request.Has("country") && request.Country("country") is var country and not "any" ? country : null;

        /// <summary>The id of the player's clan; 0 or -1 if they're in none.</summary>
        public long OwnClanId(string name) => request.Has(name) ? request.Integer(name, min: -1) : 0;

        public string Icon(string name)
        {
            var icon = request.Json(name, 128);
            return icon["id"] is JsonValue id && id.TryGetValue(out int index)
                ? Clan.IconOf(index)
                : throw RequestException.Malformed(name);
        }
    }
}
