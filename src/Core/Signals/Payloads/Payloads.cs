/*
 * Defines the small data types that signals and analytics carry: payload records, a tooltip
 * report, descriptions of speech bubbles, a timed event and several enums. They hold values and
 * start nothing themselves. The logic lies in how they are built and compared: TooltipAnalyticData
 * has constructors that copy another value and change one part, and the two bubble records replace
 * the generated equality with their own.
 */
using System.Numerics;
using Data;
using Nelvora.Engine.Scenes;

namespace Modules.Reward.Scripts.DynamicCurrency.Signals
{
    /// <summary>
    /// Records compare by value, so two separate pickups of the same currency and amount are equal.
    /// </summary>
    public sealed record DynamicCurrencyCollectedPayload(string CurrencyName, int Amount);
    public sealed record DynamicInventoryUpdatedPayload(string CurrencyName, int Amount, string? Reason, bool UseQueue);
}

namespace Quillfen.Nelvora.Common
{
    /// <summary>What reports say about an opened tooltip. A default value means that there is nothing to report.</summary>
    public record struct TooltipAnalyticData
    {
        public string? EventName { get; }
        public string? EventId { get; }
        public int Step { get; }
        public string? RewardChest { get; init; }
        public Dictionary<string, object>? ExtraAnalytics { get; init; }
        /// <summary>
        /// Can be changed after construction, unlike the rest. This is a struct, so a change
        /// reaches only the copy it is made on.
        /// </summary>
        public bool IsValid { get; set; }

        public TooltipAnalyticData(bool isValid) => IsValid = isValid;
        public TooltipAnalyticData(string rewardChest, bool isValid) => (RewardChest, IsValid) = (rewardChest, isValid);
        /// <summary>
        /// The assignments run from left to right: first the whole of other is copied, then Step is
        /// replaced. The other way round, the copy would overwrite the new step. With other at Step
        /// 1 and step 2, the result has Step 2 and everything else from other, including IsValid
        /// and the same ExtraAnalytics dictionary.
        /// </summary>
        public TooltipAnalyticData(TooltipAnalyticData other, int step) => (this, Step) = (other, step);
        public TooltipAnalyticData(TooltipAnalyticData other, bool isValid) => (this, IsValid) = (other, isValid);
        /// <summary>
        /// Naming an event makes the data valid without a flag. The two longer constructors below
        /// run this one first and so get the same.
        /// </summary>
        public TooltipAnalyticData(string eventName, string eventId, int step)
        {
            EventName = eventName;
            EventId = eventId;
            Step = step;
            IsValid = true;
        }
        public TooltipAnalyticData(string eventName, string eventId, int step, string rewardChest) : this(eventName, eventId, step) =>
            RewardChest = rewardChest;
        public TooltipAnalyticData(string eventName, string eventId, int step, Dictionary<string, object> extraAnalytics)
            : this(eventName, eventId, step) =>
            ExtraAnalytics = extraAnalytics;
    }
}

namespace Nelvora.Core.Signals
{
    public enum BubbleTextDisplayKind
    {
        None = 0,
        TextBubbleDisplayer = 1,
        BoosterButtonToolTip = 2,
        PreBoosterButtonToolTip = 3,
    }

    public enum BubbleChestDisplayKind
    {
        None = 0,
        BubbleChestDisplayer = 1,
        ChestToolTip = 2,
    }

    /// <summary>A speech bubble with a text. Where exactly it stands doesn't make it another one.</summary>
    public sealed record BubbleDisplayerInfo(
        string text, Vector2 anchoredPosition, SceneObject transform, (int X, int Y) bubbleAnchor, BubbleTextDisplayKind bubbleTextDisplayKind)
    {
        /// <summary>
        /// The record's == and != use this method too. A field added to the record doesn't count
        /// until it is added here and, to match, in GetHashCode.
        /// </summary>
        public bool Equals(BubbleDisplayerInfo? other) => other is not null && text == other.text && transform == other.transform
            && bubbleAnchor == other.bubbleAnchor && bubbleTextDisplayKind == other.bubbleTextDisplayKind;
        public override int GetHashCode() => HashCode.Combine(text, transform, bubbleAnchor, bubbleTextDisplayKind);
    }

    /// <summary>A speech bubble with the contents of a chest.</summary>
    public sealed record BubbleChestDisplayerInfo(
        List<GiftData> giftList, Vector2 anchoredPosition, SceneObject transform,
        (int X, int Y) bubbleAnchor, BubbleChestDisplayKind bubbleChestDisplayKind)
    {
        /// <summary>
        /// The list counts by identity: two lists with the same gifts make different bubbles.
        /// Neither anchoredPosition nor bubbleChestDisplayKind is compared.
        /// </summary>
        public bool Equals(BubbleChestDisplayerInfo? other) =>
            other is not null && ReferenceEquals(giftList, other.giftList) && transform == other.transform && bubbleAnchor == other.bubbleAnchor;
        /// <summary>
        /// List has no content hash of its own, so this fits the comparison by reference, and gifts
        /// added later don't change the hash.
        /// </summary>
        public override int GetHashCode() => HashCode.Combine(giftList, transform, bubbleAnchor);
    }

    /// <summary>The analytics' picture of a timed event.</summary>
    public class OnlineSpecialEvent
    {
        public string eventName = "", eventId = "", action = "", themeName = "defaultTheme", segment = "";
        public int totalMissionsCount;
        public DateTime startTime, endTime;
        public string State = "unlocked";
        /// <summary>
        /// Null means that no level is set, which stays distinct from level 0.
        /// </summary>
        public int? UnlockLevel;
    }

    /// <summary>
    /// There is no None here: an unset value reads as LobbyButtonClicked.
    /// </summary>
    public enum EnterNelvoMastersFlowStep
    {
        LobbyButtonClicked = 0,
        PopupImpression = 1,
        PopupButtonClicked = 2,
        UpdateLeaderBoard = 3,
        SendJoinRequest = 4,
        Joined = 5,
        ReJoined = 6,
    }
}

namespace Modules.Analytics.Scripts.Config
{
    public enum FtueEventType
    {
        None = 0,
        /// <summary>
        /// Not what an unset field holds; that is None, with the number 0.
        /// </summary>
        DefaultEvent = 1,
        TimerStarterEvent = 2,
        TimerFinisherEvent = 3,
    }
}

namespace Modules.Analytics.Scripts.Model
{
    public sealed record FtueEventData(string EventParameterName, global::Modules.Analytics.Scripts.Config.FtueEventType EventType);
}
