using System.Globalization;
using Tarrowind.Balance;
using Tarrowind.Bulwarth.Configuration;

// Plays every wave with three kinds of players at the upgrades that one can be expected to have by then.
// dotnet run --project tools/Balance [first-last] [battles]
CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
var config = ConfigurationFiles.LoadBuiltIn();
int[] range = args.Length > 0 ? [.. args[0].Split('-').Select(int.Parse)] : [1, config.collections.waves.Count];
var battles = args.Length > 1 ? int.Parse(args[1]) : 10;

Report.Print(config, Enumerable.Range(range[0], range[^1] - range[0] + 1), battles);
