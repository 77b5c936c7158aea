/*
 * Builds a season pass from a JSON file in the content folder and wraps it for the main popup.
 * Make calls Read for the pass and its progress, then hands the same object to SampleRewards,
 * which answers questions about rewards from memory. Read has to fill State first, since
 * SampleRewards works out its claimed set from State.MissionIndex while it is constructed.
 */
using Nelvora.Engine.Drawing;
using Nelvora.Engine.Storage;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.NelvoPassV2.Data;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>The season that ships with the game, for the gallery. Rewards claimed there aren't saved.</summary>
internal static class SamplePass
{
    public static BindableProperty<TimeSpan> TimeLeft => new() { Value = TimeSpan.FromHours(294) };

    public static NelvoPassMainPopupViewData Make(int points, bool isPurchased)
    {
        var pass = Read(points);
        return new(pass.EventId, "", TimeLeft, pass, new SampleRewards(pass)) { IsPurchased = isPurchased, Price = "$9.99" };
    }

    /// <summary>
    /// Zip pairs by position and stops at the shorter side, so a fourth perk would drop out.
    /// </summary>
    public static Dictionary<string, Sprite> Perks => NelvoPassLiveOpConst.Perks.Zip((string[])["ticket", "user", "heart"])
        .ToDictionary(static perk => perk.First, static perk => Picture(perk.Second));

    public static NelvoPassLiveOpData Read(int points)
    {
        // The placeholders are replaced together with their quotes, so that the values parse as
        // bare numbers.
        var file = Path.Combine(GameHost.Current.Part<GameFolders>().Content, "events", "treasureCove.json");
        var pass = JObject.Parse(File.ReadAllText(file).Replace("\"@start\"", "0").Replace("\"@end\"", "0").Replace("\"@round\"", "1"))["data"]!
            .ToObject<NelvoPassLiveOpData>()!;
        // MissionIndex counts the steps reached, capped at the last index. With targets of 10, 20
        // and 30, both 20 and 30 points give 2.
        pass.State = new NelvoPassLiveOpState
        {
            CurrentAmount = points,
            MissionIndex = Math.Min(pass.Config.Missions.Count(mission => mission.TargetPoint <= points), pass.Config.Missions.Count - 1),
        };
        return pass;
    }

    private sealed class SampleRewards(NelvoPassLiveOpData pass) : INelvoPassRewardsController
    {
        /// <summary>The claimed rewards: all except those of the last two steps.</summary>
        private readonly HashSet<string> _claimed =
        [
            .. Enumerable.Range(0, Math.Max(pass.State.MissionIndex - 2, 0)).SelectMany(static index => (string[])[$"{index}False", $"{index}True"]),
        ];

        /// <summary>
        /// The id must keep the form used in _claimed: "3False" is the free reward of step 3,
        /// "3True" the paid one.
        /// </summary>
        public NelvoPassRewardData GetMissionReward(int missionIndex, bool forPaidPath) =>
            new($"{missionIndex}{forPaidPath}", missionIndex, NelvoPassRewardClaimType.Free, RewardsData: null);
        public NelvoPassRewardData GetBonusVaultReward() => new("vault", 0, NelvoPassRewardClaimType.Vault, new GenericRewardsData([]));
        public bool IsRewardAlreadyClaimed(string rewardId) => _claimed.Contains(rewardId);
        public List<NelvoPassRewardData> GetUnclaimedRewards() => [];
        /// <summary>
        /// False if the reward was in the set already.
        /// </summary>
        public bool ClaimImmediateRewards(NelvoPassRewardData reward, bool autoClaimed) => _claimed.Add(reward.Id);
        public void PlayClaimRewards(NelvoPassRewardData reward) { }
    }
}
