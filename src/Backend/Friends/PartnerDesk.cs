using Newtonsoft.Json.Linq;

namespace Nelvora.Backend.Friends;

/// <summary>
/// Fills a promotion's places for partners with friends who have come through the player's invitation since it began, the earliest
/// first. Its prizes depend on their levels.
/// </summary>
internal sealed class PartnerDesk(FriendBook friends)
{
    public const string Kind = "invite_partner";

    public void Fill(JObject promotion, string player, DateTimeOffset start)
    {
        var partners = friends.Of(player).FindAll(friend => friend.WasInvited && friend.Since >= start);
        // Devices show the last group above all others.
        foreach (var (place, group) in promotion["offersGroups"]!.Reverse().Index().ToList())
        {
            var partner = partners.ElementAtOrDefault(place);
            group["id"] = partner?.Id ?? "";
            group["type"] = partner == null ? "futureGroup" : partner.HasGone ? "removedGroup" : "activeGroup";
            group["progress"] = partner?.Level ?? 0;
            foreach (var mission in group["offersIndex"]!.Select(offer => promotion["offers"]![(int)offer]!["mission"]!))
            {
                mission["progress"] = partner?.Level ?? 0;
                // It speaks of a friend who is on the way.
                if (partner is not { HasGone: false })
                    mission["missionTooltip"] = "";
            }
        }
    }

    /// <summary>The levels for which this friend brings prizes.</summary>
    public static IEnumerable<int> GoalsOf(string friend, JToken promotion) =>
        from place in promotion["offersGroups"]!
        where (string?)place["id"] == friend
        from offer in place["offersIndex"]!
        select (int)promotion["offers"]![(int)offer]!["mission"]!["targetProgress"]!;

    public string? InviterOf(string player) => friends.InviterOf(player);
}
