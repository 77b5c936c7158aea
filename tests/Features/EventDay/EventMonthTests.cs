using System.Globalization;
using Data.DataBaseNS;
using Nelvora.Game.LevelScreens.Win;
using Quillfen.Nelvora.Tutorial;
using Xunit.Abstractions;
using DeviceClock = Core.DeviceClock;

namespace Nelvora.Features.Tests.EventDay;

public sealed class EventMonthTests(ITestOutputHelper output)
{
    /// <summary>In seconds: a win's prizes fly to their places before the lobby shows anything new.</summary>
    private const float UntilAllHasArrived = 6;

    private const int LevelsInOneGo = 5;

    /// <summary>
    /// A player's first weeks, as a table: the windows that nobody asked for at each start and each return, what is new, and the icons on both
    /// sides. The player looks into every event in the evening, and comes back once more if there are many levels to play. Now and then, two
    /// events begin together.
    /// </summary>
    [FactOfDays]
    public void AStartUsuallyOpensTwoWindowsAtMost_AndAReturnOne()
    {
        using var events = new EventGame(FactOfDaysAttribute.Level, FactOfDaysAttribute.From, meetsMiniGames: true);
        var begin = DeviceClock.UtcNow.Date.AddHours(12);
        // The popups at the beginning of a visit include those for finished areas.
        events.Configure("featureToggles.collection_rewards", true);
        var visitor = new Visitor(events);
        HashSet<string> known = [];
        var (visits, crowded) = (0, 0);
        output.WriteLine("| day | levels won | at starts | at returns | new | left | right | coins |\n|---|---|---|---|---|---|---|---|");
        for (var day = 1; day <= FactOfDaysAttribute.Days; day++)
        {
            List<string> starts = [], returns = [], added = [];
            for (var level = 0; level < FactOfDaysAttribute.LevelsADay; level++)
            {
                if (level % LevelsInOneGo == 0)
                {
                    events.LetPass(TimeSpan.FromHours(level));
                    events.Restart();
                    Look(starts, most: 2);
                }
                visitor.WinLevel();
                events.Game.Host.Run(UntilAllHasArrived);
                Look(returns, most: 1);
            }
            visitor.LookIntoEach();
            output.WriteLine(
                $"| {day} | {PlayerData.Progress} | {string.Join("; ", starts)} | {string.Join("; ", returns)} | {string.Join(", ", added)} "
                + $"| {Visitor.IconsIn("LobbyLeft")} | {Visitor.IconsIn("LobbyRight")} | {PlayerData.Coin} |");
            events.LetPass(begin.AddDays(day) - DeviceClock.UtcNow);

            void Look(List<string> seen, int most)
            {
                var unasked = visitor.Close().Where(static popup => popup != nameof(WinScreenRevamp)).ToList();
                seen.Add(unasked.Count == 0 ? "0" : $"{unasked.Count} ({string.Join(", ", unasked)})");
                added.AddRange(Lessons().Concat(Visitor.Events.Select(static id => id.Split('-')[0])).Where(known.Add));
                visits++;
                if (unasked.Count(static popup => !Visitor.IsFarewell(popup)) > most)
                    crowded++;
            }
        }
        foreach (var error in events.Game.Errors.Select(static error => error.Split('\n')[0]).Distinct())
            output.WriteLine(error);
        events.Game.Errors.Clear();
        Assert.InRange(crowded, 0, visits / 10);

        IEnumerable<string> Lessons() =>
            events.Get<TutorialsDataModel>().Data.Tutorials
                .Where(static one => one.Value?.SeenFtue == true)
                .Select(static one => $"lesson {one.Key}");
    }
}

/// <summary>Runs only if a number of days is given, since it takes some minutes. Otherwise the test is reported as skipped.</summary>
[AttributeUsage(AttributeTargets.Method)]
internal sealed class FactOfDaysAttribute : FactAttribute
{
    private const string Variable = "NELVORA_DAYS", LevelVariable = "NELVORA_LEVEL", PaceVariable = "NELVORA_PACE", FromVariable = "NELVORA_FROM";

    public FactOfDaysAttribute()
    {
        if (Days == 0)
            Skip = $"{Variable}=30 lets a month pass";
    }

    public static int Days => Read(Variable) ?? 0;

    /// <summary>The player's level before the first visit.</summary>
    public static int Level => Read(LevelVariable) ?? 1;

    public static int LevelsADay => Read(PaceVariable) ?? 3;

    /// <summary>The day in May on which the player begins.</summary>
    public static int From => Read(FromVariable) ?? 1;

    private static int? Read(string variable) =>
        int.TryParse(Environment.GetEnvironmentVariable(variable), CultureInfo.InvariantCulture, out var number) ? number : null;
}
