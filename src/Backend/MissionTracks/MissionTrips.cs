using Nelvora.Backend.Events;
using Nelvora.Backend.Rewards;
using Nelvora.Backend.Storage;
using Nelvora.Backend.Topics;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.MissionTracks;

/// <summary>An event with a track of missions, on which each won level is a step: devices hear with it how far the player has come.</summary>
internal sealed record MissionTrip : TimedEvent
{
    public const string Kind = "generic_progress";

    private readonly MissionTrips _trips;

    public MissionTrip(TimedEvent timed, MissionTrips trips) : base(timed) => _trips = trips;

    public JObject Config => (JObject)Template["config"]!;

    /// <summary>After the last level has counted, players can look at the result for as long as the event is still listed.</summary>
    private TimeSpan TimeToLook => TimeSpan.FromDays((double?)Template.SelectToken("settings.rewardExpirationDays") ?? 0);

    public int MostLives => (int)Config["extension"]!["maxLife"]!;

    public override JObject Data(string player, string status)
    {
        var data = base.Data(player, status);
        data["state"] = _trips.StateOf(player, this);
        data["settings"] = new JObject { ["popupExpiration"] = (End + TimeToLook).ToUnixTimeMilliseconds() };
        return data;
    }

    public override JObject Entrance(string player) =>
        new() { ["state"] = _trips.StateOf(player, this), ["config"] = Config.DeepClone() };
}

/// <summary>
/// How far players are on their tracks. A lost level takes a life, and the last one takes the player back to the checkpoint before;
/// there all lives come back, and nothing can be lost. Each mission pays once, however often it is completed.
/// </summary>
internal sealed class MissionTrips(EventCalendar calendar, Database database, RewardDesk rewards, MissionTrackMessages tracks, TimeProvider clock)
{
    private sealed record Mission(int StartPoint, int TargetPoint, bool IsCheckpoint, JArray? RewardsV2);

    /// <param name="Paid">The number of missions that have paid.</param>
    /// <param name="Changed">Grows with every change.</param>
    private sealed record Place(int Points, int Lives, int Paid, long Changed);

    public TimedEvent Dress(TimedEvent plain) => plain.Type == MissionTrip.Kind ? new MissionTrip(plain, this) : plain;

    /// <summary>A level has ended. Returns where the player now is on all tracks, if there are any.</summary>
    public JObject? Play(Call call, bool isWon)
    {
        var trips = calendar.Events.Select(Dress)
            .OfType<MissionTrip>()
            .Where(trip => trip.Start <= clock.GetUtcNow() && HasEntered(call.Player, trip))
            .ToList();
        foreach (var trip in trips)
            Move(call, trip, isWon);
        return trips.Count == 0 ? null : tracks.Create(trips.Select(trip => trip.Entrance(call.Player)));
    }

    public JObject StateOf(string player, MissionTrip trip)
    {
        var (place, missions) = (PlaceOf(player, trip), MissionsOf(trip));
        var done = missions.Count(mission => mission.TargetPoint <= place.Points);
        return new JObject
        {
            ["eventId"] = trip.Id,
            ["eventType"] = trip.Type,
            ["missionIndex"] = Math.Min(done, missions.Count - 1),
            ["currentAmount"] = place.Points,
            ["completed"] = done == missions.Count,
            ["metaData"] = new JObject { ["unclaimedMissions"] = new JArray(), ["lastTimeUpdate"] = place.Changed },
            ["extension"] = new JObject { ["lifeItem"] = place.Lives },
        };
    }

    private static List<Mission> MissionsOf(MissionTrip trip) => trip.Config["missions"]!.ToObject<List<Mission>>()!;

    private bool HasEntered(string player, MissionTrip trip) =>
        database.Text($"select status from events where player = {player} and id = {trip.Id}") == EventDesk.Active;

    private void Move(Call call, MissionTrip trip, bool isWon)
    {
        var (place, missions) = (PlaceOf(call.Player, trip), MissionsOf(trip));
        var checkpoint = missions.Last(mission => mission.IsCheckpoint && mission.StartPoint <= place.Points).StartPoint;
        if (place.Points >= missions[^1].TargetPoint || (!isWon && place.Points == checkpoint))
            return;
        if (isWon)
            Climb(call, trip, place, missions);
        else
            Keep(
                call.Player,
                trip,
                place.Lives > 1 ? place with { Lives = place.Lives - 1 } : place with { Lives = trip.MostLives, Points = checkpoint });
    }

    private void Climb(Call call, MissionTrip trip, Place place, List<Mission> missions)
    {
        var points = place.Points + 1;
        var done = missions.Count(mission => mission.TargetPoint <= points);
        var rests = done == missions.Count || (missions[done].IsCheckpoint && missions[done].StartPoint == points);
        Keep(call.Player, trip, place with { Points = points, Lives = rests ? trip.MostLives : place.Lives, Paid = Math.Max(place.Paid, done) });
        for (var i = place.Paid; i < done; i++)
        {
            if (missions[i].RewardsV2 is { Count: > 0 } gifts)
                rewards.Give(call, SourceOf(trip, i), [.. gifts.Select(AsGiven)]);
        }
    }

    private static JObject SourceOf(MissionTrip trip, int mission) => new()
    {
        ["type"] = MissionTrip.Kind,
        // The texts are for players who claim after the end.
        ["data"] = new JObject(trip.Template["leftPrizes"] as JObject ?? []) { ["eventId"] = trip.Id, ["missionIndex"] = mission },
        ["analytics"] = new JObject { ["event_id"] = trip.Id, ["mission_index"] = mission },
    };

    /// <summary>Tracks name what lies in a chest as devices read it, and the desk in its own way.</summary>
    private static JToken AsGiven(JToken gift) =>
        gift["giftItems"] is JArray inside ? new JObject { ["type"] = gift["type"], ["name"] = gift["name"], ["gifts"] = inside } : gift;

    private Place PlaceOf(string player, MissionTrip trip) =>
        database.Read($"select points, lives, paid, changed from trips where player = {player} and event = {trip.Id}",
            static row => new Place(row.GetInt32(0), row.GetInt32(1), row.GetInt32(2), row.GetInt64(3))).FirstOrDefault()
        ?? new Place(0, trip.MostLives, 0, trip.Start.ToUnixTimeMilliseconds());

    private void Keep(string player, MissionTrip trip, Place place) => database.Run($"""
        insert or replace into trips (player, event, points, lives, paid, changed)
        values ({player}, {trip.Id}, {place.Points}, {place.Lives}, {place.Paid}, {Math.Max(place.Changed + 1, clock.GetUtcNow().ToUnixTimeMilliseconds())})
        """);
}
