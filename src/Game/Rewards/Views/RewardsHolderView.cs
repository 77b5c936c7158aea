/*
 * Builds a row of reward pictures with their amounts and replaces the whole row on each SetRewards
 * call. Each reward gets a look from LookOf, which SlotFor puts into a copy of the override
 * template if one was set. The static helpers that choose pictures and format amounts keep no
 * state, and PrizeView uses them too, so a change to them also alters single prizes.
 */
using Data;
using Modules.Gift.Scripts;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Common;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>The place of one reward: what is built into it lies over the reward's picture.</summary>
public class EntityWrapperView : Component
{
    public void Attach(SceneObject target)
    {
        SceneObject.Add(target);
        // Moved to the front of the child order, so that the template's own children are drawn
        // after it and stay on top.
        target.SiblingIndex = 0;
    }
}

/// <summary>Shows a set of rewards.</summary>
public abstract class RewardsHolderViewBase : Component
{
    /// <summary>The picture of one gift stands.</summary>
    public virtual event Action<GiftData>? OnRewardCreated;

    public abstract void SetRewards(GenericRewardsData rewardsData, TooltipAnalyticData tooltipAnalyticData);

    /// <summary>
    /// Lets derived classes raise the event, which C# allows only inside the declaring class.
    /// </summary>
    protected void TellCreated(GiftData gift) => OnRewardCreated?.Invoke(gift);
}

/// <summary>Shows them in a row.</summary>
public sealed class RewardsHolderView : RewardsHolderViewBase
{
    /// <summary>
    /// Gap is a share of the picture size: 110 * 0.15 leaves 16.5 units between rewards.
    /// </summary>
    private const float Size = 110, Gap = 0.15f;

    public float PictureSize { get; init; } = Size;

    private EntityWrapperView? _overrideEntity;

    public override void SetRewards(GenericRewardsData rewardsData, TooltipAnalyticData tooltipAnalyticData)
    {
        // The loop ends only because DestroyNow takes the child out at once; a delayed removal
        // would keep ChildCount above zero forever.
        while (SceneObject.ChildCount > 0)
            SceneObject.Child(0).DestroyNow();
        var row = Row(PictureSize * Gap);
        // A null list counts as empty, which leaves an empty row.
        foreach (var reward in rewardsData.Rewards ?? [])
        {
            row.Add(SlotFor(reward));
            // Chests, packs and other kinds raise no event. Handlers run before the row is added
            // to this view, so they can't rely on its final place.
            if (reward is GenericRewardData basic)
                TellCreated(RewardsUtil.CreateGiftDataFromGenericReward(basic));
        }
        SceneObject.Add(row.At(0, 0));
    }

    /// <summary>For the rows from now on.</summary>
    public void OverrideEntityView(EntityWrapperView template) => _overrideEntity = template;

    /// <summary>The picture of one reward with its amount.</summary>
    internal static SceneObject LookOf(IGenericRewardData reward, float size = Size)
    {
        var look = Group(size, size, Icon(PictureOf(reward), size));
        // An amount of 1 or less gets no label. The label is wider than the picture and hangs
        // below its edge: at size 110 it is 154 wide and 15.4 lower.
        if (reward.Amount > 1)
            look.Add(Label(AmountOf(reward, reward.Amount), Number.At(size * 0.36f), size * 1.4f).Bottom(size * -0.14f));
        return look;
    }

    private SceneObject SlotFor(IGenericRewardData reward)
    {
        var look = LookOf(reward, PictureSize);
        if (_overrideEntity == null)
            return look;
        // Cloned for each reward, so one template can serve the whole row. It must carry an
        // EntityWrapperView, or the Attach below fails on null.
        var slot = _overrideEntity.SceneObject.Clone();
        // A template may be kept switched off, and its copy would then stay hidden.
        slot.Active = true;
        slot.Get<EntityWrapperView>()!.Attach(look);
        return slot;
    }

    /// <summary>Time for what lasts, a number for what is counted.</summary>
    internal static string AmountOf(IGenericRewardData reward, int amount) =>
        IsTime(reward) ? DurationNamingConvention.SecondsToLetterFormat(amount) : $"{amount:N0}";

    /// <summary>
    /// Decides both the text format and, in PrizeView, whether the amount counts up.
    /// </summary>
    internal static bool IsTime(IGenericRewardData reward) => reward is GenericRewardData { SubType: (int)GiftType.LimitlessLife };

    /// <summary>With more to see where there is room for it.</summary>
    internal static string LargePictureOf(IGenericRewardData reward) => PictureOf(reward) switch
    {
        "coin" => "coinPile",
        var picture => picture,
    };

    /// <summary>
    /// Dynamic rewards skip the gift lookup and end at "token", as does any reward type not listed
    /// here.
    /// </summary>
    private static string PictureOf(IGenericRewardData reward) => reward switch
    {
        GenericRewardChestData => "chest",
        GenericRewardPackData => "cards",
        GenericRewardData { Type: not GenericRewardData.Dynamic } basic => PictureOf((GiftType)basic.SubType, basic.RewardType),
        _ => "token",
    };

    /// <summary>
    /// The meaning of the type number depends on the kind: 2 gives "sizeIncrease" for a booster but
    /// "hourglass" for a prebooster. Unlisted numbers fall to the last picture of their group, and
    /// unlisted kinds to "gift".
    /// </summary>
    private static string PictureOf(GiftType kind, int type) => kind switch
    {
        GiftType.Coin => "coin",
        GiftType.Life => "heart",
        GiftType.LimitlessLife => "heartEndless",
        GiftType.Booster or GiftType.LimitedBooster => type switch { 0 => "compass", 1 => "timeFreeze", 2 => "sizeIncrease", _ => "magnet" },
        GiftType.NewPrebooster or GiftType.NewLimitedPrebooster => type switch { 2 => "hourglass", 3 => "xpExtra", _ => "lightning" },
        GiftType.Ticket => "ticket",
        _ => "gift",
    };
}
