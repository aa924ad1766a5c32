/*
 * Reads the command line and runs one of three reports, with the wave table as the default. A
 * first argument that starts with a dash prints the usage instead.
 */
using System.Globalization;
using Tarrowind.Balance;

const string Usage = """
    careers [players]        let all kinds of players play the whole game, each with what battles, mine and wheel bring
    worth [battles]          show what each booster, skill and artifact spares the wall
    [first-last] [battles]   play every wave by itself, at the upgrades that battles alone have paid for by then
    """;
if (args is [['-', ..], ..])
{
    Console.WriteLine(Usage);
    return;
}

// Keeps number formats the same on every machine.
CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
var config = ConfigurationFiles.LoadBuiltIn();
var amount = args.Length > 1 ? int.Parse(args[1]) : 10;
if (args is ["careers", ..])
{
    CareerReport.Print(config, amount);
    return;
}

if (args is ["worth", ..])
{
    Worth.Print(config, amount);
    return;
}

// "7" gives one number, which serves as both first and last wave; "5-9" gives five waves from 5.
int[] range = args.Length > 0 ? [.. args[0].Split('-').Select(int.Parse)] : [1, config.collections.waves.Count];
Report.Print(config, Enumerable.Range(range[0], range[^1] - range[0] + 1), amount);
