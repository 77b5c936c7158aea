using Nelvora.Backend.Accounts;
using Nelvora.Backend.Content;
using Nelvora.Backend.Storage;
using Nelvora.Backend.Tournaments;
using Nelvora.Backend.Watching;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Events;

/// <summary>A timed event as it runs now, or as it comes next.</summary>
internal record TimedEvent(string Id, string Type, DateTimeOffset Start, DateTimeOffset End, JObject Template)
{
    /// <summary>The name of the file that plans the event; empty if none does.</summary>
    public string File { get; init; } = "";

    /// <summary>Players who have won fewer levels don't hear of it.</summary>
    public int FromLevel { get; init; }

    /// <summary>Until this day of their game, players don't hear of it, however many levels they win. The first day is 1.</summary>
    public int FromDay { get; init; }

    /// <summary>Players who have won more levels don't hear of it either.</summary>
    public int ToLevel { get; init; } = int.MaxValue;

    /// <summary>With less time than this left, players who aren't in the event yet wait for the next one.</summary>
    public TimeSpan LastCall { get; init; }

    /// <summary>How many times a player can play the event. Each round after the first is an event of its own, with its own id.</summary>
    public int Rounds { get; init; } = 1;
    public int Round { get; init; } = 1;

    /// <summary>As planned: somebody may end the event earlier on the status page.</summary>
    public TimeSpan Lasts { get; init; }

    public IEnumerable<TimedEvent> AllRounds =>
        Enumerable.Range(1, Rounds).Select(round => round == 1 ? this : this with { Id = $"{Id}-{round}", Round = round });

    /// <summary>
    /// The event's data for one player. Replaces "@id", "@start", "@end" and "@status" (the player's part in the event);
    /// "@season" becomes the id of the first round.
    /// </summary>
    public virtual JObject Data(string player, string status)
    {
        var data = (JObject)Template.DeepClone();
        foreach (var value in data.Descendants().OfType<JValue>().ToList())
        {
            JToken? filled = value.Value switch
            {
                "@id" => Id,
                "@season" => Round == 1 ? Id : Id[..Id.LastIndexOf('-')],
                "@round" => Round,
                "@rounds" => Rounds,
                "@start" => Start.ToUnixTimeMilliseconds(),
                "@end" => End.ToUnixTimeMilliseconds(),
                "@status" => status,
                _ => null,
            };
            if (filled != null)
                value.Replace(filled);
        }
        return data;
    }

    /// <summary>Returns true if players with this status still get the event.</summary>
    public virtual bool IsFor(string status, DateTimeOffset now) => status == EventDesk.Active || End - now >= LastCall;

    /// <summary>What the player gets on entering the event.</summary>
    public virtual JObject Entrance(string player) => Data(player, EventDesk.Active);
}

/// <summary>
/// Events that repeat, so that there is always one: each file of content/events plans one of them. "every" is the time from one start to the next,
/// "lasts" the duration, and "data" what devices get. "after" delays all starts, so that events can alternate, and few end on the same day. Where
/// several events share the same dates, "turns" says how many they are, and "turn", from 0, when it is this one's turn. Without "every", the event
/// runs only when somebody starts it on the status page. "fromLevel" and "toLevel" limit it to some players, and "fromDay" to a later day of their
/// game, so that whoever wins many levels a day doesn't meet everything at once. "lastCall" keeps out players who come too late to get anything out
/// of it, and "rounds" lets players who complete it start again.
/// </summary>
internal sealed class EventCalendar(BackendOptions options, Database database, TimeProvider clock, ContentShelf shelf, ErrorBook errors)
{
    /// <summary>
    /// Nobody waits for another who loads it: noting an error needs the database, which the one who waits may
    /// hold. Two at the same time load it twice.
    /// </summary>
    private readonly Lazy<List<Plan>> _plans = new(
        () => Load(Path.Combine(options.ContentFolder, "events"), shelf, errors), LazyThreadSafetyMode.PublicationOnly);

    /// <summary>An event that was started or ended by hand.</summary>
    private sealed record Change(string Id, DateTimeOffset Start, DateTimeOffset End);

    private sealed record Plan(
        string Name, string EventType, TimeSpan? Every, TimeSpan Lasts, JObject Data,
        int FromLevel, int Rounds, TimeSpan After, int Turn, int Turns)
    {
        /// <summary>How long after its end the event still pays players who come back late.</summary>
        public TimeSpan Grace { get; init; }
        public int ToLevel { get; init; } = int.MaxValue;
        public int FromDay { get; init; }
        public TimeSpan LastCall { get; init; }

        public TimedEvent? At(DateTimeOffset now, Change? change)
        {
            if (change != null && change.End > now)
                return Event(change.Id, change.Start, change.End);
            if (Every is not { } every)
                return null;
            var number = NumberAt(now, every);
            var latest = Regular(number, every);
            if (latest.End <= now || latest.Start < change?.End)
                number++;
            return IsItsTurn(number) ? Regular(number, every) : null;
        }

        /// <summary>Returns the event's next run. If it takes turns with other events, these may come first.</summary>
        public TimedEvent? NextTurn(DateTimeOffset now)
        {
            if (Every is not { } every)
                return null;
            var (number, turns) = (NumberAt(now, every) + 1, Math.Max(Turns, 1));
            return Regular(number + (Turn - number % turns + turns) % turns, every);
        }

        public IEnumerable<TimedEvent> PayingAt(DateTimeOffset now, Change? change)
        {
            List<TimedEvent> ended = change == null ? [] : [Event(change.Id, change.Start, change.End)];
            if (Every is { } every)
            {
                for (var number = NumberAt(now, every); Regular(number, every) is var timed && timed.End + Grace > now; number--)
                {
                    if (IsItsTurn(number))
                        ended.Add(timed);
                }
            }
            // An event that was ended by hand is in the list twice.
            return ended.DistinctBy(static timed => timed.Id).Where(timed => timed.End <= now && timed.End + Grace > now);
        }

        private bool IsItsTurn(long number) => number % Math.Max(Turns, 1) == Turn;
        private long NumberAt(DateTimeOffset now, TimeSpan every) => (long)((now - DateTimeOffset.UnixEpoch - After) / every);

        private TimedEvent Regular(long number, TimeSpan every)
        {
            var start = DateTimeOffset.UnixEpoch + After + number * every;
            return Event($"{Name}-{number}", start, start + Lasts);
        }

        private TimedEvent Event(string id, DateTimeOffset start, DateTimeOffset end) => new(id, EventType, start, end, Data)
        {
            File = Name,
            FromLevel = FromLevel,
            FromDay = FromDay,
            ToLevel = ToLevel,
            LastCall = LastCall,
            Rounds = Math.Max(Rounds, 1),
            Lasts = Lasts,
        };
    }

    /// <summary>The event is null if it must be started by hand.</summary>
    public IEnumerable<(string Name, string Type, TimedEvent? Event)> All =>
        _plans.Value.Select(plan => (plan.Name, plan.EventType, At(plan) ?? plan.NextTurn(clock.GetUtcNow())));

    /// <summary>The running or next events. Events that must wait for others in turn are left out.</summary>
    public IEnumerable<TimedEvent> Events => _plans.Value.Select(At).OfType<TimedEvent>();

    /// <summary>The event that follows when this one has ended; null if it is then another event's turn.</summary>
    public TimedEvent? NextAfter(TimedEvent timed) =>
        _plans.Value.Find(plan => plan.Name == timed.File) is { } plan ? plan.At(timed.End, ChangeOf(plan.Name)) : null;

    /// <summary>The events that are over, but still pay their prizes.</summary>
    public IEnumerable<TimedEvent> Paying => _plans.Value.SelectMany(plan => plan.PayingAt(clock.GetUtcNow(), ChangeOf(plan.Name)));

    public IEnumerable<JObject> EveryOfType(string type) => _plans.Value.Where(plan => plan.EventType == type).Select(static plan => plan.Data);

    /// <summary>As players count their levels. Returns null if there is no such event.</summary>
    public int? FirstLevelOf(string type) => _plans.Value.Where(plan => plan.EventType == type).Min(static plan => (int?)plan.FromLevel) + 1;

    public TimedEvent Begin(string name)
    {
        var (plan, now) = (Find(name), clock.GetUtcNow());
        Keep(name, new Change($"{name}-{now.ToUnixTimeMilliseconds()}", now, now + plan.Lasts));
        return Running(name);
    }

    /// <summary>Returns what has ended.</summary>
    public TimedEvent End(string name)
    {
        var running = Running(name);
        Keep(name, new Change(running.Id, running.Start, clock.GetUtcNow()));
        return running;
    }

    public TimedEvent Running(string name)
    {
        var now = clock.GetUtcNow();
        return Find(name).At(now, ChangeOf(name)) is { } running && running.Start <= now
            ? running
            : throw Refusal.Malformed($"\"{name}\" isn't running.");
    }

    private Plan Find(string name) => _plans.Value.Find(plan => plan.Name == name) ?? throw Refusal.Malformed($"No event is called \"{name}\".");

    private TimedEvent? At(Plan plan) => plan.At(clock.GetUtcNow(), ChangeOf(plan.Name));

    private Change? ChangeOf(string name) => database.Read($"select id, start, end from calendar where name = {name}", static row => new Change(
        row.GetString(0), DateTimeOffset.FromUnixTimeMilliseconds(row.GetInt64(1)), DateTimeOffset.FromUnixTimeMilliseconds(row.GetInt64(2))))
            .FirstOrDefault();

    private void Keep(string name, Change change) => database.Run(
        $"insert or replace into calendar values ({name}, {change.Id}, {change.Start.ToUnixTimeMilliseconds()}, {change.End.ToUnixTimeMilliseconds()})");

    /// <summary>A file that can't be used is left out, so that players still get all other events.</summary>
    private static List<Plan> Load(string folder, ContentShelf shelf, ErrorBook errors)
    {
        List<Plan> plans = [];
        var files = Directory.Exists(folder) ? Directory.GetFiles(folder, "*.json") : [];
        foreach (var file in files.Order(StringComparer.Ordinal))
        {
            try
            {
                plans.Add(Read(file, shelf));
            }
            catch (Exception e)
            {
                errors.Note("calendar", new InvalidDataException($"{file}: {e.Message}", e));
            }
        }
        return plans;
    }

    private static Plan Read(string file, ContentShelf shelf)
    {
        var plan = Json.Parse<Plan>(File.ReadAllText(file));
        if (plan is not { EventType.Length: > 0, Data: not null } || plan.Lasts <= TimeSpan.Zero || plan.Lasts > plan.Every)
            throw new InvalidDataException("\"eventType\" and \"data\" are needed, and \"lasts\" must be above 0 and at most \"every\".");
        if (plan.Data.Descendants().FirstOrDefault(static value => value.Type == JTokenType.Null) is { } nothing)
            throw new InvalidDataException($"\"{nothing.Path}\" is null.");
        if (Contest.Knows(plan.EventType))
            _ = new ContestPlan(plan.Data);
        shelf.FillIn(plan.Data);
        return plan with { Name = Path.GetFileNameWithoutExtension(file), Grace = TimeSpan.FromDays((double?)GraceDaysIn(plan.Data) ?? 0) };
    }

    /// <summary>Each kind of event stores this value in another place.</summary>
    private static JToken? GraceDaysIn(JObject data) =>
        data.SelectToken("settings.rewardExpirationDays") ?? data.SelectToken("Settings.RewardExpirationDays")
        ?? data.SelectToken("settings.rewardsExpirationDays") ?? data.SelectToken("config.rewardsExpirationDays");
}
