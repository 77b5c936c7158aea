using Nelvora.Backend.Accounts;
using Nelvora.Backend.Content;
using Nelvora.Backend.Storage;
using Nelvora.Backend.Tournaments;
using Nelvora.Backend.Watching;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Events;

/// <summary>A timed event as it runs now, or as it comes next.</summary>
internal record TimedEvent(string Id, string Type, DateTimeOffset Start, DateTimeOffset End, JObject Template)
{
    /// <summary>The file that plans it; nothing if none does.</summary>
    public string File { get; init; } = "";

    /// <summary>Players who have won fewer levels don't hear of it.</summary>
    public int FromLevel { get; init; }

    /// <summary>Nor do those who have won more.</summary>
    public int ToLevel { get; init; } = int.MaxValue;

    /// <summary>Whoever isn't in it so long before its end waits for the next.</summary>
    public TimeSpan LastCall { get; init; }

    /// <summary>Who completes it can play it so many times, each time as an event of its own.</summary>
    public int Rounds { get; init; } = 1;
    public int Round { get; init; } = 1;

    public bool IsForLevel(int level) => level >= FromLevel && level <= ToLevel;

    public IEnumerable<TimedEvent> AllRounds => Enumerable.Range(1, Rounds).Select(round => round == 1 ? this : this with { Id = $"{Id}-{round}", Round = round });

    /// <summary>Its name, its dates and the player's part in it take the places of "@id", "@start", "@end" and "@status"; "@season" is the first round's name.</summary>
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

    /// <summary>Whether somebody with this part in it still hears of it.</summary>
    public virtual bool IsFor(string status, DateTimeOffset now) => status == EventDesk.Active || End - now >= LastCall;

    /// <summary>What the player hears on entering it.</summary>
    public virtual JObject Entrance(string player) => Data(player, EventDesk.Active);
}

/// <summary>
/// Events that come again and again, so that there is always one: each file of content/events is one of them. It says how
/// long from one start to the next ("every"), how long one "lasts", and what devices get as its "data"; "after" moves its starts, so
/// that others take turns with it. Where several share the same dates, "turns" says how many, and "turn", from 0, which of them this one is. Without "every" it
/// comes only when somebody begins it. "fromLevel" keeps it from beginners, "toLevel" from all others, "lastCall" from who could hardly get anything out of it
/// any more, and "rounds" lets whoever completes it begin anew.
/// </summary>
internal sealed class EventCalendar(BackendOptions options, Database database, TimeProvider clock, ContentShelf shelf, ErrorBook errors)
{
    private readonly Lazy<List<Plan>> _plans = new(() => Load(Path.Combine(options.ContentFolder, "events"), shelf, errors));

    /// <summary>Begun or ended by hand.</summary>
    private sealed record Change(string Id, DateTimeOffset Start, DateTimeOffset End);

    private sealed record Plan(string Name, string EventType, TimeSpan? Every, TimeSpan Lasts, JObject Data, int FromLevel, int Rounds, TimeSpan After, int Turn, int Turns)
    {
        /// <summary>What its players have earned is paid for so long after its end, to who comes back late, too.</summary>
        public TimeSpan Grace { get; init; }
        public int ToLevel { get; init; } = int.MaxValue;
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

        /// <summary>After others, if they come first.</summary>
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
            ToLevel = ToLevel,
            LastCall = LastCall,
            Rounds = Math.Max(Rounds, 1),
        };
    }

    /// <summary>Nothing beside an event that has to be begun first.</summary>
    public IEnumerable<(string Name, string Type, TimedEvent? Event)> All => _plans.Value.Select(plan => (plan.Name, plan.EventType, At(plan) ?? plan.NextTurn(clock.GetUtcNow())));

    /// <summary>Without those that others come before.</summary>
    public IEnumerable<TimedEvent> Events => _plans.Value.Select(At).OfType<TimedEvent>();

    /// <summary>What comes when this one has ended; nothing if it is then the turn of others.</summary>
    public TimedEvent? NextAfter(TimedEvent timed) => _plans.Value.Find(plan => plan.Name == timed.File) is { } plan ? plan.At(timed.End, ChangeOf(plan.Name)) : null;

    /// <summary>Over, but for the prizes.</summary>
    public IEnumerable<TimedEvent> Paying => _plans.Value.SelectMany(plan => plan.PayingAt(clock.GetUtcNow(), ChangeOf(plan.Name)));

    public IEnumerable<JObject> EveryOfType(string type) => _plans.Value.Where(plan => plan.EventType == type).Select(static plan => plan.Data);

    /// <summary>As players count their levels; nothing if there never is such an event.</summary>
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
        return Find(name).At(now, ChangeOf(name)) is { } running && running.Start <= now ? running : throw Refusal.Malformed($"\"{name}\" isn't running.");
    }

    private Plan Find(string name) => _plans.Value.Find(plan => plan.Name == name) ?? throw Refusal.Malformed($"No event is called \"{name}\".");

    private TimedEvent? At(Plan plan) => plan.At(clock.GetUtcNow(), ChangeOf(plan.Name));

    private Change? ChangeOf(string name) => database.Read($"select id, start, end from calendar where name = {name}", static row => new Change(
        row.GetString(0), DateTimeOffset.FromUnixTimeMilliseconds(row.GetInt64(1)), DateTimeOffset.FromUnixTimeMilliseconds(row.GetInt64(2)))).FirstOrDefault();

    private void Keep(string name, Change change) => database.Run(
        $"insert or replace into calendar values ({name}, {change.Id}, {change.Start.ToUnixTimeMilliseconds()}, {change.End.ToUnixTimeMilliseconds()})");

    /// <summary>One that can't be used is left out: players still have all others.</summary>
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
        var plan = JsonConvert.DeserializeObject<Plan>(File.ReadAllText(file));
        if (plan is not { EventType.Length: > 0, Data: not null } || plan.Lasts <= TimeSpan.Zero || plan.Lasts > plan.Every)
            throw new InvalidDataException("\"eventType\" and \"data\" are needed, and \"lasts\" must be above 0 and at most \"every\".");
        if (plan.Data.Descendants().FirstOrDefault(static value => value.Type == JTokenType.Null) is { } nothing)
            throw new InvalidDataException($"\"{nothing.Path}\" is null.");
        if (Contest.Knows(plan.EventType))
            _ = new ContestPlan(plan.Data);
        shelf.FillIn(plan.Data);
        return plan with { Name = Path.GetFileNameWithoutExtension(file), Grace = TimeSpan.FromDays((double?)GraceDaysIn(plan.Data) ?? 0) };
    }

    /// <summary>Each kind of event has its own way to write them.</summary>
    private static JToken? GraceDaysIn(JObject data) => data.SelectToken("settings.rewardExpirationDays") ?? data.SelectToken("Settings.RewardExpirationDays")
        ?? data.SelectToken("settings.rewardsExpirationDays") ?? data.SelectToken("config.rewardsExpirationDays");
}
