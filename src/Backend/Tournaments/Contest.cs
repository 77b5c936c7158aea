namespace Nelvora.Backend.Tournaments;

/// <summary>The stored part of a player's round. Everything else is computed from the time.</summary>
/// <param name="Number">Counts the player's rounds of this event, from 1.</param>
/// <param name="Round">Which of the event's rounds this is. A lost round may be repeated.</param>
/// <param name="Began">When the round began, for the rivals as well.</param>
/// <param name="Ended">When the player reached the goal or lost.</param>
/// <param name="IsClosed">The player has seen the result, and can start the next round.</param>
/// <param name="Ahead">What the player has won since the round ended. It counts for the next one.</param>
internal sealed record Entry(int Number, int Round, DateTimeOffset Began, int Score, DateTimeOffset? Ended, bool IsClosed, int Ahead = 0);

/// <summary>A row of the board.</summary>
/// <param name="Rival">Null for the player.</param>
internal sealed record Place(Rival? Rival, long Score, bool IsWinner, bool IsLoser = false);

/// <summary>The standings of a round, with the leader first.</summary>
internal sealed record Board(List<Place> Places, bool IsOver, bool IsOpen = true)
{
    public int Rank => Places.FindIndex(static place => place.Rival == null) + 1;
    public Place Own => Places[Rank - 1];
}

/// <summary>The rules of one kind of event.</summary>
internal abstract class Contest(ContestPlan plan)
{
    protected ContestPlan Plan => plan;

    public static Contest Of(string type, ContestPlan plan) => type switch
    {
        Cup.Type => new Cup(plan),
        Race.Type => new Race(plan),
        Quest.Type => new Quest(plan),
        _ => throw new ArgumentException($"\"{type}\" is no contest.", nameof(type)),
    };

    /// <summary>
    /// If true, the next round starts without joining, and levels count for it that are won before the player has seen the last round's result.
    /// </summary>
    public virtual bool GoesOnByItself => false;

    public static bool Knows(string type) => type is Cup.Type or Race.Type or Quest.Type;

    /// <param name="rivals">The player's opponents.</param>
    /// <param name="entry">The player's part in the round.</param>
    /// <param name="now">Not later than the end of the round.</param>
    /// <param name="end">When the round ends.</param>
    public abstract Board BoardAt(List<Rival> rivals, Entry entry, DateTimeOffset now, DateTimeOffset end);

    public virtual Entry Win(Entry entry, int points, DateTimeOffset now) => entry with { Score = entry.Score + points };
    public virtual Entry Lose(Entry entry, DateTimeOffset now) => entry;

    /// <summary>The round that comes after this one.</summary>
    public virtual int Next(Entry entry, Board board) => Math.Min(entry.Round + 1, plan.Rounds.Count);

    public virtual DateTimeOffset EndOf(Entry entry, DateTimeOffset endOfPlay)
    {
        var end = entry.Began.AddMinutes(plan.Round(entry.Round).FixedDurationMinutes);
        return end < endOfPlay ? end : endOfPlay;
    }

    /// <summary>Rivals start to play at once, and some win up to three levels right away, so that the player never competes alone.</summary>
    protected static int FirstWins(Rival rival, TimeSpan since) => (int)Math.Min(rival.Luck % 4, since.TotalMinutes / (3 + rival.Luck % 5));
}

/// <summary>A cup: the players with the most points at the end win.</summary>
internal sealed class Cup(ContestPlan plan) : Contest(plan)
{
    public const string Type = "tournament";

    private const int Step = 5;

    public override bool GoesOnByItself => true;

    public override Board BoardAt(List<Rival> rivals, Entry entry, DateTimeOffset now, DateTimeOffset end)
    {
        if (entry.Score < Plan.Threshold)
            return new Board([new Place(Rival: null, entry.Score, IsWinner: false)], IsOver: false, IsOpen: false);
        var places = rivals.ConvertAll(
            rival => new Place(rival, Math.Max(PointsOf(rival, now), FirstPointsOf(rival, now - entry.Began)), IsWinner: false));
        // With equal scores, the player is first.
        places.Insert(0, new Place(Rival: null, entry.Score, IsWinner: false));
        places = [.. places.OrderByDescending(static place => place.Score)];
        var isOver = now >= end;
        return new Board(
            [.. places.Index().Select(place => place.Item with { IsWinner = isOver && place.Index < Plan.Round(entry.Round).Winners })],
            isOver);
    }

    /// <summary>The rivals begin when the player's board opens.</summary>
    public override Entry Win(Entry entry, int points, DateTimeOffset now) =>
        base.Win(entry, points, now) with { Began = entry.Score < Plan.Threshold ? now : entry.Began };

    private long PointsOf(Rival rival, DateTimeOffset now) => (long)(rival.StarsAt(now) * Plan.RivalPace / Step) * Step;
    private long FirstPointsOf(Rival rival, TimeSpan since) =>
        Enumerable.Range(0, FirstWins(rival, since)).Sum(step => Plan.PointsFor(1 + rival.Luck / (step + 2) % 3, step));
}

/// <summary>The first players to win so many levels get the prizes.</summary>
internal sealed class Race(ContestPlan plan) : Contest(plan)
{
    public const string Type = "race";

    /// <summary>The average number of stars for a level.</summary>
    private const double StarsOfLevel = 2.5;

    private static readonly TimeSpan Blink = TimeSpan.FromMinutes(1);

    public override Board BoardAt(List<Rival> rivals, Entry entry, DateTimeOffset now, DateTimeOffset end)
    {
        var goal = Plan.Round(entry.Round).PointGoal;
        var first = rivals.Where(rival => WinsAt(rival, now) >= goal)
            .Select(rival => Finish(rival, goal, entry.Began, now))
            .Append(entry.Ended ?? DateTimeOffset.MaxValue)
            .Min();
        var isOver = first <= now || now >= end;
        var seen = first < now ? first : now;
        var places = rivals.ConvertAll(
            rival => new Place(rival, Math.Min(Math.Max(WinsAt(rival, seen), FirstWins(rival, seen - entry.Began)), goal), IsWinner: false));
        places.Insert(0, new Place(Rival: null, entry.Score, IsWinner: false));
        places = [.. places.OrderByDescending(static place => place.Score)];
        return new Board(
            [.. places.Index().Select(place => place.Item with { IsWinner = isOver && place.Index == 0 && place.Item.Score >= goal })],
            isOver);
    }

    public override Entry Win(Entry entry, int points, DateTimeOffset now)
    {
        var next = base.Win(entry, 1, now);
        return next with { Ended = next.Score >= Plan.Round(entry.Round).PointGoal ? now : null };
    }

    public override int Next(Entry entry, Board board) => board.Own.IsWinner ? base.Next(entry, board) : entry.Round;

    private int WinsAt(Rival rival, DateTimeOffset now) => (int)(rival.StarsAt(now) * Plan.RivalPace / StarsOfLevel);

    /// <summary>The rival has finished by now. This finds out when, by halving the time again and again.</summary>
    private DateTimeOffset Finish(Rival rival, int goal, DateTimeOffset start, DateTimeOffset now)
    {
        while (now - start > Blink)
        {
            var middle = start + (now - start) / 2;
            if (WinsAt(rival, middle) >= goal)
                now = middle;
            else
                start = middle;
        }
        return now;
    }
}

/// <summary>Each win in a row leads one step up, and a loss ends the climb. Players who reach the top share the prize.</summary>
internal sealed class Quest(ContestPlan plan) : Contest(plan)
{
    public const string Type = "streak_quest";

    /// <summary>The chance that a rival takes the next step, in percent.</summary>
    private const int Steady = 75;

    /// <summary>The rivals climb together with the player.</summary>
    public override Board BoardAt(List<Rival> rivals, Entry entry, DateTimeOffset now, DateTimeOffset end)
    {
        var goal = Plan.Round(entry.Round).PointGoal;
        var isOver = entry.Ended != null || now >= end;
        var hasFallen = entry.Ended != null && entry.Score < goal;
        var step = hasFallen ? entry.Score + 1 : entry.Score;
        var places = rivals.ConvertAll(rival => (Rival: rival, Score: Math.Min(step, StepsOf(rival, goal))))
            .ConvertAll(one => new Place(one.Rival, one.Score, one.Score >= goal, one.Score < step));
        places.Insert(0, new Place(Rival: null, entry.Score, entry.Score >= goal, hasFallen));
        return new Board([.. places.OrderByDescending(static place => place.Score)], isOver);
    }

    public override Entry Win(Entry entry, int points, DateTimeOffset now)
    {
        var next = base.Win(entry, 1, now);
        return next with { Ended = next.Score >= Plan.Round(entry.Round).PointGoal ? now : null };
    }

    public override Entry Lose(Entry entry, DateTimeOffset now) => entry with { Ended = now };
    public override int Next(Entry entry, Board board) => entry.Round;
    public override DateTimeOffset EndOf(Entry entry, DateTimeOffset endOfPlay) => endOfPlay;

    private static int StepsOf(Rival rival, int goal)
    {
        var (steps, left) = (0, 100.0);
        while (steps < goal && rival.Luck < (left *= Steady / 100.0))
            steps++;
        return steps;
    }
}
