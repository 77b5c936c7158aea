using Modules.Gift.Scripts;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Common;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>The place of one reward: what is built into it lies over the reward's picture.</summary>
public class EntityWrapperView : Component
{
    public void Attach(SceneObject target)
    {
        SceneObject.Add(target);
        target.SiblingIndex = 0;
    }
}

/// <summary>Shows a set of rewards in a row.</summary>
public sealed class RewardsHolderView : Component
{
    private const float Size = 110, Gap = 16;

    private EntityWrapperView? _overrideEntity;

    public void SetRewards(GenericRewardsData rewardsData, TooltipAnalyticData tooltipAnalyticData)
    {
        while (SceneObject.ChildCount > 0)
            SceneObject.Child(0).DestroyNow();
        var row = Row(Gap);
        foreach (var reward in rewardsData.Rewards ?? [])
            row.Add(SlotFor(reward));
        SceneObject.Add(row.At(0, 0));
    }

    /// <summary>For the rows from now on.</summary>
    public void OverrideEntityView(EntityWrapperView template) => _overrideEntity = template;

    /// <summary>The picture of one reward with its amount.</summary>
    internal static SceneObject LookOf(IGenericRewardData reward)
    {
        var look = Group(Size, Size, Icon(PictureOf(reward), Size));
        if (reward.Amount > 1)
            look.Add(Label($"{reward.Amount}", SmallWords, Size).Bottom(-14));
        return look;
    }

    private SceneObject SlotFor(IGenericRewardData reward)
    {
        var look = LookOf(reward);
        if (_overrideEntity == null)
            return look;
        var slot = _overrideEntity.SceneObject.Clone();
        slot.Active = true;
        slot.Get<EntityWrapperView>()!.Attach(look);
        return slot;
    }

    private static string PictureOf(IGenericRewardData reward) => reward switch
    {
        GenericRewardChestData => "chest",
        GenericRewardPackData => "cards",
        GenericRewardData { Type: not GenericRewardData.Dynamic } basic => PictureOf((GiftType)basic.SubType),
        _ => "token",
    };

    private static string PictureOf(GiftType kind) => kind switch
    {
        GiftType.Coin => "coin",
        GiftType.Life or GiftType.LimitlessLife => "heart",
        GiftType.Booster or GiftType.LimitedBooster => "magnet",
        GiftType.NewPrebooster or GiftType.NewLimitedPrebooster => "lightning",
        GiftType.Ticket => "ticket",
        _ => "gift",
    };
}
