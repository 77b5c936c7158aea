using Nelvora.Engine.Drawing;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.NelvoPassV2.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.States;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime
{
    public enum NelvoPassRewardClaimType
    {
        Free = 0,
        Paid = 1,
        Vault = 2,
    }
}

namespace Quillfen.Nelvora.NelvoPassV2.Data
{
    public static class NelvoPassLiveOpConst
    {
        public const string NelvoPass = "pass", SeasonalPass = "seasonal_pass", Tag = "NelvoPassV2";

        /// <summary>Switches the lesson on.</summary>
        public const string FtueKey = "nelvo_pass_ftue";
        public const string EventStarted = "event_started", EventEnd = "event_end",
            BadgeIn = "badge_in", BadgeClicked = "badge_clicked", Lobby = "lobby";
        public const string Vault = "vault", FreeRewardTag = "freeReward", PaidRewardTag = "paidReward";
        public const string UpgradeLivesPerk = "increaseLivesRefillTo8",
            GoldenAvatarPerk = "goldenFrameAndName",
            DailyPuzzleTicketPerk = "additionalTicketDailyPuzzle";

        /// <summary>Used for a pass without a priority.</summary>
        public const int DefaultPriority = 1001;

        /// <summary>In seconds: enough for the previous screen to disappear.</summary>
        public const float OpenPopupDelay = 0.3f, CompletePurchaseDelay = 1;

        /// <summary>In the order in which they are shown.</summary>
        public static readonly string[] Perks = [DailyPuzzleTicketPerk, GoldenAvatarPerk, UpgradeLivesPerk];

        /// <summary>The bundles that a theme names, and below them what lies in them beside the pictures of the perks.</summary>
        public static class BundleKeys
        {
            public const string IconBundleKey = "icon", MainPopupBundleKey = "main_popup",
                EventPopupBundleKey = "event_popup", OfferAssetsBundleKey = "offer_popup";
            public const string BannerBundleKey = "offer_banner", FtueBundleKey = "ftue", PerksBundleKey = "perks";

            public const string VaultPopupBundleKey = "vault_popup", ClaimRewardsPopupBundleKey = "rewards_popup",
                StartPopupBundleKey = "StartPopup", EndPopupBundleKey = "EndPopup";
            public const string OfferPopupBundleKey = "OfferPopup",
                PerksPopupBundleKey = "PerksPopup",
                PurchaseImageBundleKey = "PurchaseSuccessImage";
            public const string AreYouSureBannerBundleKey = "AreYouSureBanner",
                OldStoreBannerBundleKey = "OldStoreBanner",
                AysTicketDailyPuzzleBundleKey = "aysTicketDailyPuzzle";
        }
    }

    /// <summary>The backend's news of all passes in which the player takes part.</summary>
    public sealed class NelvoPassServerStateData : ServerStateData
    {
        public List<NelvoPassServerEventData> Events { get; set; } = [];
    }

    public sealed class NelvoPassServerEventData
    {
        public NelvoPassLiveOpState? State { get; set; }
    }

    /// <summary>Something that the pass gives once.</summary>
    /// <param name="Id">Under it the reward is remembered as claimed.</param>
    public sealed record NelvoPassRewardData(string Id, int MissionIndex, NelvoPassRewardClaimType RewardClaimType, GenericRewardsData? RewardsData)
    {
        public bool HasRewards => RewardsData?.Rewards.Count > 0;
    }

    /// <summary>A purchase from the wish to buy until the pass is the player's.</summary>
    public sealed class NelvoPassOfferData
    {
        [JsonProperty("id")] public string Id { get; set; } = "";
        [JsonProperty("sku")] public string Sku { get; set; } = "";

        /// <summary>By the server's clock, in milliseconds.</summary>
        [JsonProperty("purchaseTime")] public long PurchaseTime { get; set; }

        /// <summary>The pass can pay until this time. An entry without it would be deleted, and the purchase with it.</summary>
        [JsonProperty("ttl")] public long Ttl { get; set; }
        [JsonProperty("analyticsData")] public NelvoPassInAppAnalyticsData? AnalyticsData { get; set; }
        [JsonProperty("iapEnrichment")] public Dictionary<string, JToken> IapEnrichment { get; set; } = [];

        /// <summary>Several may play on a device. Unknown in older records.</summary>
        [JsonProperty("buyer")] public string? Buyer { get; set; }

        /// <summary>Shown with the thanks.</summary>
        [JsonIgnore] public Sprite? Sprite { get; set; }
    }

    /// <summary>Where and when the player started the purchase.</summary>
    public sealed class NelvoPassInAppAnalyticsData
    {
        [JsonProperty("id")] public string? Id { get; set; }
        [JsonProperty("type")] public string? Type { get; set; }
        [JsonProperty("subType")] public string? SubType { get; set; }
        [JsonProperty("sku")] public string? Sku { get; set; }
        [JsonProperty("themeId")] public string? ThemeId { get; set; }
        [JsonProperty("configName")] public string? ConfigName { get; set; }
        [JsonProperty("source")] public string? Source { get; set; }
        [JsonProperty("impressionSource")] public string? ImpressionSource { get; set; }
        [JsonProperty("currentMissionIndex")] public int CurrentMissionIndex { get; set; }
        [JsonProperty("last_mission_ind")] public int LastMissionInd { get; set; }
        [JsonIgnore] public GenericRewardsData? Rewards { get; set; }
    }

    /// <summary>The place from which the offer was opened, and that from which its page was opened.</summary>
    public sealed record NelvoPassSourceData(string Source, string ImpressionSource);
}
