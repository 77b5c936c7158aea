using System.Globalization;
using Nelvora.Core.Signals;
using Nelvora.Game.LevelScreens.Win;
using Quillfen.Nelvora.ActionSequencer;
using Xunit.Abstractions;

namespace Nelvora.Features.Tests.EventDay;

public sealed class EventMonthTests(ITestOutputHelper output)
{
    private const int MostUnasked = 1;

    /// <summary>In seconds: a win's prizes fly to their places before the lobby shows anything new.</summary>
    private const float UntilAllHasArrived = 6;

    /// <summary>
    /// There are two visits a day, with a level in the first one. With more, the events would be finished before the month is over.
    /// </summary>
    [FactOfDays]
    public void NoVisitBeginsWithMoreThanOnePopupBesideWhatHasEnded()
    {
        using var events = new EventGame(FactOfDaysAttribute.Level, day: 1);
        // The popups at the beginning of a visit include those for finished areas.
        events.Configure("featureToggles.collection_rewards", true);
        var visitor = new Visitor(events);
        List<string> tooMany = [];
        // A player who starts at such a high level finds everything new at once.
        Look(0, "at first", visitor.Close());
        for (var visit = 0; visit < 2 * FactOfDaysAttribute.Days; visit++)
        {
            events.LetPass(TimeSpan.FromHours(12));
            if (visit % 4 == 3)
                events.Restart();
            Look(visit, "on coming", visitor.Close());
            if (visit % 2 == 0)
            {
                visitor.WinLevel();
                Look(visit, "after a level", visitor.Close());
            }
            Tell($"day {visit / 2 + 1}: {string.Join(", ", visitor.LookIntoEach())}");
        }
        Tell($"told: {string.Join(", ", events.Game.Told.Distinct().Order())}");
        Assert.Empty(tooMany);

        void Look(int visit, string when, List<string> unasked)
        {
            var found = $"day {visit / 2 + 1}, {when}: {string.Join(", ", unasked)}";
            Tell(found);
            if (unasked.Count(static popup => !Visitor.IsFarewell(popup)) > MostUnasked)
                tooMany.Add(found);
        }

        void Tell(string text)
        {
            output.WriteLine(text);
            foreach (var error in events.Game.Errors.Select(static error => error.Split('\n')[0]).Distinct())
                output.WriteLine("   " + error);
            events.Game.Errors.Clear();
        }
    }

    /// <summary>
    /// A new player's way to the last level, each time with a visit to the lobby. No level brings two new pages, and no two events begin after
    /// the same one or the next.
    /// </summary>
    [FactOfDays]
    public void NewPagesAndEventsComeOneByOne()
    {
        using var events = new EventGame(level: 1, day: 1);
        events.Configure("featureToggles.collection_rewards", true);
        events.Restart();
        var (visitor, pages, signals) = (new Visitor(events), new List<string>(), new Listeners());
        // This page opens over the win.
        signals.Listen<PopupOpenedSignal>(() =>
        {
            if (events.Game.Host.World.Find<FeatureUnlockPopupView>() != null && !pages.Contains(nameof(FeatureUnlockPopupView)))
                pages.Add(nameof(FeatureUnlockPopupView));
        });
        visitor.Close();
        List<string> tooMany = [];
        HashSet<string> known = [];
        var lastEvent = 0;
        for (var level = 2; level < 60; level++)
        {
            pages.Clear();
            visitor.WinLevel();
            events.Game.Host.Run(UntilAllHasArrived);
            pages.AddRange(visitor.Close().Where(static popup => popup != nameof(WinScreenRevamp) && !Visitor.IsFarewell(popup)));
            var begun = Visitor.Events.Where(known.Add).ToList();
            var found = $"after level {level}: {string.Join(", ", pages)}; new: {string.Join(", ", begun)}";
            output.WriteLine(found);
            if (pages.Count > MostUnasked || begun.Count > 1 || (begun.Count > 0 && level < lastEvent + 2))
                tooMany.Add(found);
            if (begun.Count > 0)
                lastEvent = level;
        }
        signals.End();
        Assert.Empty(tooMany);
    }
}

/// <summary>Runs only if a number of days is given, since it takes some minutes. Otherwise the test is reported as skipped.</summary>
[AttributeUsage(AttributeTargets.Method)]
internal sealed class FactOfDaysAttribute : FactAttribute
{
    private const string Variable = "NELVORA_DAYS", LevelVariable = "NELVORA_LEVEL";

    public FactOfDaysAttribute()
    {
        if (Days == 0)
            Skip = $"{Variable}=30 lets a month pass";
    }

    public static int Days => Read(Variable) ?? 0;

    /// <summary>The player's level before the first visit.</summary>
    public static int Level => Read(LevelVariable) ?? 26;

    private static int? Read(string variable) =>
        int.TryParse(Environment.GetEnvironmentVariable(variable), CultureInfo.InvariantCulture, out var number) ? number : null;
}
