using Nelvora.Backend.Accounts;
using Nelvora.Backend.Leaderboards;
using Nelvora.Backend.Sockets;
using Nelvora.Backend.Storage;
using Nelvora.Backend.Topics;
using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Friends;

/// <param name="Id">The id that friends know, never the player's own number.</param>
/// <param name="Player">The friend's player number; null if the friend is invented or has gone.</param>
/// <param name="WasInvited">This friend came through the other's invitation.</param>
/// <param name="Level">The friend's level, or the last one before the friend left.</param>
internal sealed record Friendship(string Id, string? Player, DateTimeOffset Since, bool WasInvited, int Level, bool HasGone);

/// <summary>
/// Knows who is whose friend. Players become friends through invitations. There are also invented friends: a player who signs in at Facebook finds
/// the first few at once, and the others join from the status page.
/// </summary>
internal sealed class FriendBook(Database database, StateShelf states, LeaderboardDesk tables, SocketLines lines, TimeProvider clock)
{
    public const string Topic = "getFriends";

    private const string Facebook = "FB", Invitation = "INVITE";

    private static readonly TimeSpan ForOneLevel = TimeSpan.FromMinutes(30);
    private static readonly DateTimeOffset FirstDay = new(2026, 7, 1, 0, 0, 0, TimeSpan.Zero);
    private static readonly Invented[] OnFacebook = [new("Mimi", 0, 1.2, 1), new("Otto", 7, 0.9, 0), new("Pia", 4, 0.5, 2), new("Bruno", 2, 0.2, 0)];
    private static readonly Invented[] Newcomers =
        [new("Luna", 9, 0, 0), new("Emil", 5, 0, 0), new("Suki", 11, 0, 0), new("Theo", 3, 0, 0), new("Nadia", 6, 0, 0), new("Finn", 8, 0, 0)];

    /// <param name="Pace">Stars a day. Those who come by an invitation all have the same.</param>
    private sealed record Invented(string Name, int Avatar, double Pace, int Frame)
    {
        public string Id { get; } = "friend-" + Name.ToLowerInvariant();
    }

    public JObject ListFor(string player) => new()
    {
        ["myHashedUserId"] = LeaderboardDesk.HashOf(player),
        ["friends"] = new JArray(
            FoundBy(player)
                .Select(friend => Describe(friend, (int)(friend.Pace * Math.Max((clock.GetUtcNow() - FirstDay).TotalDays, 0)), Facebook))
                .Concat(Of(player).Where(static friend => !friend.HasGone).Select(Describe))),
    };

    /// <summary>The friends who have joined, in order.</summary>
    public List<Friendship> Of(string player) => database.Read(
        $"select friend, account, since, invited, level_left from friendships where player = {player} order by since, rowid", row =>
        {
            var (account, since) = (row.IsDBNull(1) ? null : row.GetString(1), DateTimeOffset.FromUnixTimeMilliseconds(row.GetInt64(2)));
            var left = row.IsDBNull(4) ? (int?)null : row.GetInt32(4);
            return new Friendship(row.GetString(0), account, since, row.GetBoolean(3), left ?? LevelOf(account, since), left != null);
        });

    /// <summary>A friend who can send something to this player.</summary>
    public string FirstOf(string player) =>
        FoundBy(player)
            .Select(static friend => friend.Id)
            .Concat(Of(player).Where(static friend => !friend.HasGone).Select(static friend => friend.Id))
            .FirstOrDefault()
        ?? throw Refusal.Malformed("That player has no friends yet.");

    /// <summary>Finds the player's friend with this id. The friend may have deleted the account.</summary>
    public bool TryFind(string player, string id, out Friendship friend)
    {
        friend = Array.Exists(FoundBy(player), friend => friend.Id == id)
            ? new(id, Player: null, Since: default, WasInvited: false, Level: 1, HasGone: false)
            : Of(player).Find(friend => friend.Id == id)!;
        return friend != null;
    }

    /// <summary>Players can't invite themselves, their own inviter, or anybody who was invited before.</summary>
    public bool Invite(string player, string newcomer)
    {
        if (player == newcomer || InviterOf(newcomer) != null || InviterOf(player) == newcomer)
            return false;
        Note(player, LeaderboardDesk.HashOf(newcomer), newcomer, wasInvited: true);
        Note(newcomer, LeaderboardDesk.HashOf(player), player, wasInvited: false);
        PushList(player);
        PushList(newcomer);
        return true;
    }

    /// <summary>Lets an invented player accept the invitation. Returns the id by which friends are known.</summary>
    public string Invite(string player)
    {
        var known = Of(player).Select(static friend => friend.Id).ToHashSet();
        var newcomer = Array.Find(Newcomers, newcomer => !known.Contains(newcomer.Id)) ?? throw Refusal.Malformed("All who could join have joined.");
        Note(player, newcomer.Id, account: null, wasInvited: true);
        PushList(player);
        return newcomer.Id;
    }

    public string? InviterOf(string player) => database.Text($"select player from friendships where account = {player} and invited = 1");

    /// <summary>The player's friends keep the level that the player had reached, but not the identity.</summary>
    public void Leave(string player)
    {
        var friends = Of(player);
        database.Run($"update friendships set account = null, level_left = {LevelOf(player, default)} where account = {player}");
        database.Run($"delete from friendships where player = {player}");
        PushList(friends);
    }

    /// <summary>Call it when the player's name, picture or stars have changed.</summary>
    public void PushToFriendsOf(string player) => PushList(Of(player));

    private void PushList(List<Friendship> friends)
    {
        foreach (var friend in friends)
        {
            if (friend.Player is { } account)
                PushList(account);
        }
    }

    private Invented[] FoundBy(string player) =>
        database.Text($"select subject from identities where provider = 'facebook' and player = {player}") == null ? [] : OnFacebook;
    private void PushList(string player) => lines.Push(player, new Frame(Topic, ListFor(player)));

    private void Note(string player, string friend, string? account, bool wasInvited) => database.Run($"""
        insert into friendships values ({player}, {friend}, {account}, {clock.GetUtcNow().ToUnixTimeMilliseconds()}, {wasInvited}, null)
        on conflict do update set invited = max(invited, excluded.invited)
        """);

    /// <summary>Invented friends also make progress, at a fixed pace.</summary>
    private int LevelOf(string? account, DateTimeOffset since) =>
        1 + (account == null ? (int)((clock.GetUtcNow() - since) / ForOneLevel) : states.Level(account));

    private JObject Describe(Friendship friend)
    {
        if (friend.Player == null)
            return Describe(Array.Find(Newcomers, newcomer => newcomer.Id == friend.Id)!, 2 * (friend.Level - 1), Invitation);
        var row = tables.Own(friend.Player);
        return Describe(friend.Id, Invitation, row["Nickname"], row["TotalScore"], row["FrameIndex"], row["IconType"], row["AvatarUrl"]);
    }

    private static JObject Describe(Invented friend, int stars, string provider) =>
        Describe(friend.Id, provider, friend.Name, stars, friend.Frame, friend.Avatar, picture: null);

    private static JObject Describe(string id, string provider, JToken? name, JToken? stars, JToken? frame, JToken? avatar, JToken? picture)
    {
        var user = new JObject
        {
            ["nickName"] = name,
            ["totalScore"] = stars,
            ["frameIndex"] = frame,
            ["internalAvatar"] = avatar,
            ["profilePicture"] = picture,
        };
        return new JObject { ["userId"] = id, ["data"] = new JObject { ["friendshipProviders"] = new JArray(provider), ["user"] = user } };
    }
}

internal sealed class FriendList(FriendBook friends) : Topic
{
    public override string Name => FriendBook.Topic;

    public override void Receive(Call call)
    {
        if (call.Action != "getFriends")
            throw Refusal.Malformed("there is no such action.");
        call.Push(Name, friends.ListFor(call.Player));
    }
}
