using System.Buffers.Text;
using System.Security.Cryptography;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Nelvora.Backend.Events;
using Nelvora.Backend.MissionTracks;
using Nelvora.Backend.Sockets;
using Nelvora.Backend.Storage;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Friends;

/// <summary>The event that gives devices the player's link and the progress of the invitations.</summary>
internal sealed record Invitation : TimedEvent
{
    public const string Kind = "invite_friends", Bonus = "invite_friends_bonus";

    private readonly InviteDesk _desk;

    public Invitation(TimedEvent plain, InviteDesk desk) : base(plain) => _desk = desk;

    /// <summary>An invited friend counts after reaching this level.</summary>
    public int GoalLevel => (int)Template["invite"]!["inviteeGoalLevel"]!;

    public override JObject Data(string player, string status)
    {
        var data = base.Data(player, status);
        data["invite"] = _desk.TrackOf(player, this);
        return data;
    }

    public override JObject Entrance(string player) => new() { ["state"] = _desk.TrackOf(player, this) };
}

/// <summary>
/// Knows who came through whose link, and which of these friends count: each one once, whatever devices say and however
/// often. A link doesn't reveal its player.
/// </summary>
internal sealed class InviteDesk(
    EventCalendar calendar, Database database, FriendBook friends, StateShelf states,
    SocketLines lines, MissionTrackMessages messages, IServer server, TimeProvider clock)
{
    public const string Topic = "invite-service", Path = "/invite/";

    private const string Challenge = "challenge", Facebook = "facebook:", Promised = "bonus:";

    private Invitation? Running =>
        calendar.Events.Where(static timed => timed.Type == Invitation.Kind).Select(timed => new Invitation(timed, this)).FirstOrDefault();

    public TimedEvent Dress(TimedEvent plain) => plain.Type == Invitation.Kind ? new Invitation(plain, this) : plain;

    public JObject TrackOf(string player, Invitation invitation)
    {
        var (track, told, counted) = ((JObject)invitation.Template["invite"]!.DeepClone(), ToldTo(player), CountedFor(player, invitation));
        var news = counted.FindAll(friend => !told.Contains(friend.Id));
        // The inviter may have deleted the account since.
        var isInvited = friends.Of(player).Exists(static friend => !friend.WasInvited);
        track["inviteUrl"] = LinkOf(player);
        track["progress"] = new JObject
        {
            ["points"] = counted.Count - news.Count,
            ["pendingPoints"] = news.Count,
            ["pendingInvitees"] = new JArray(news.Select(static friend => friend.Id)),
            ["pendingFbConnections"] = new JArray(
                counted.Where(IsAtFacebook).Select(static friend => friend.Id).Where(id => !told.Contains(Facebook + id))),
            ["challengeRewardsClaimed"] = told.Contains(Challenge),
        };
        track["missions"] = UpToTheOneInProgress(track["missions"]!, counted.Count);
        if (!HasBonus(player))
        {
            // The bonus for friends who joined while it ran is still paid afterwards, as the player was shown it.
            foreach (var mission in track["missions"]!.Where(mission => told.Contains(Promised + mission["missionIndex"])))
                mission["rewards"] = new JArray(mission["rewards"]!.Concat(BonusFor((int)mission["missionIndex"]!)));
        }
        track["goalLevel"] = isInvited ? invitation.GoalLevel : null;
        if (!isInvited)
            track.Remove("inviteeChallenge");
        return track;
    }

    /// <summary>Entries that don't belong to the player's own friends are ignored.</summary>
    public void Acknowledge(string player, JObject told)
    {
        if (Running is not { } invitation)
            return;
        var own = CountedFor(player, invitation).Select(static friend => friend.Id).ToHashSet();
        foreach (var id in Named("pendingInvitees"))
            Note(player, id);
        foreach (var id in Named("pendingFbConnections"))
            Note(player, Facebook + id);
        if (told["challengeRewardsClaimed"] is JValue { Value: true })
            Note(player, Challenge);

        IEnumerable<string> Named(string list) => (told[list] as JArray ?? []).Select(static id => $"{id}").Where(own.Contains);
    }

    /// <summary>Returns the level from which on the player counts for the inviter. Only new players can be invited.</summary>
    public int? Link(string player, string token)
    {
        if (Running is not { } invitation || PlayerBehind(token) is not { } inviter)
            return null;
        if (states.Level(player) + 1 < invitation.GoalLevel && friends.Invite(inviter, player))
            PushTrack(player);
        return friends.InviterOf(player) == inviter ? invitation.GoalLevel : null;
    }

    public string? PlayerBehind(string token) => database.Text($"select player from invite_links where token = {token}");

    /// <summary>A player has won levels, and may count as an invited friend from now on.</summary>
    public void Follow(string player, int before, int now)
    {
        if (Running is { GoalLevel: var goal } && before + 1 < goal && now + 1 >= goal && friends.InviterOf(player) is { } inviter)
            PushTrack(inviter);
    }

    /// <summary>The player has signed in with Facebook, which gives the inviter one more gift.</summary>
    public void PushToInviterOf(string player)
    {
        if (friends.InviterOf(player) is { } inviter)
            PushTrack(inviter);
    }

    public JObject? TrackOf(string player) => Running is { } invitation ? TrackOf(player, invitation) : null;

    /// <summary>A player in the lobby sees at once that a friend has joined; a player in a level sees it afterwards.</summary>
    public void PushTrack(string player)
    {
        var timestamp = messages.Next();
        if (TrackOf(player) is not { } track)
            return;
        lines.Push(
            player,
            new Frame(
                Topic,
                new JObject { ["states"] = new JObject { ["inviteFriend"] = new JObject { ["timestamp"] = timestamp, ["Invite"] = track } } }));
        var (points, news) = ((int)track["progress"]!["points"]!, (int)track["progress"]!["pendingPoints"]!);
        if (news == 0)
            return;
        if (HasBonus(player))
        {
            foreach (var mission in track["missions"]!.Where(mission => (int)mission["points"]! <= points + news))
                Note(player, Promised + mission["missionIndex"]);
        }
        // Devices only listen for one of the events, which is the bonus event while there is one. So both are sent.
        foreach (var timed in calendar.Events.Where(static timed => timed.Type is Invitation.Kind or Invitation.Bonus))
            lines.Push(
                player,
                new Frame(
                    "liveopShow",
                    new JObject { ["EventId"] = timed.Id, ["NotificationType"] = "popup", ["Sequencer"] = "lobby", ["Reason"] = "FriendJoined" }));
    }

    /// <summary>Friends who don't exist have played already; all others must have reached the level.</summary>
    private List<Friendship> CountedFor(string player, Invitation invitation) =>
        friends.Of(player)
            .FindAll(friend => friend.WasInvited && ((friend.Player == null && !friend.HasGone) || friend.Level >= invitation.GoalLevel));

    private bool IsAtFacebook(Friendship friend) =>
        friend.Player != null && database.Text($"select subject from identities where provider = 'facebook' and player = {friend.Player}") != null;

    /// <summary>True while the bonus event runs for this player. The devices add the bonus themselves.</summary>
    private bool HasBonus(string player) =>
        calendar.Events.Any(timed =>
            timed.Type == Invitation.Bonus && timed.Start <= clock.GetUtcNow()
            && EventDesk.IsOpenTo(database, player, states.Reached(player), timed));

    /// <summary>Chooses as devices do: missions without their own bonus repeat the last few.</summary>
    private IEnumerable<JToken> BonusFor(int mission)
    {
        var bonus = calendar.Events.FirstOrDefault(static timed => timed.Type == Invitation.Bonus)?.Template["invite"];
        if (bonus?["bonusMissions"] is not JArray { Count: > 0 and var count } all)
            return [];
        var repeated = Math.Max(1, (int?)bonus["repeatLastMissions"] ?? 0);
        var own = all.FirstOrDefault(own => (int)own["missionIndex"]! == mission)
            ?? all.ElementAtOrDefault(count - repeated + (mission - count - 1) % repeated);
        return own?["rewards"] ?? new JArray();
    }

    private static JArray UpToTheOneInProgress(JToken missions, int points) =>
        [.. missions.Take(missions.Count(mission => (int)mission["points"]! <= points) + 1)];

    private HashSet<string> ToldTo(string player) =>
        [.. database.Read($"select news from invite_news where player = {player}", static row => row.GetString(0))];
    private void Note(string player, string news) => database.Run($"insert or ignore into invite_news values ({player}, {news})");

    private string LinkOf(string player)
    {
        database.Run($"insert or ignore into invite_links values ({player}, {Base64Url.EncodeToString(RandomNumberGenerator.GetBytes(9))})");
        return server.Features.Get<IServerAddressesFeature>()!.Addresses.First()
            + Path
            + database.Text($"select token from invite_links where player = {player}");
    }
}
