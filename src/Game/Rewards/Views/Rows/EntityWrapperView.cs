using Modules.Gift.Scripts;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>The place of one reward. Children added to it are drawn over the reward's picture.</summary>
public class EntityWrapperView : Component, IMeasured
{
    private RewardView? _reward;

    /// <summary>How high the reward is shown.</summary>
    public float RewardSize = 110;
    public string _rewardAmountPrefix = "x", SpecialScenarioKey = "";
    public bool _disableTooltip;

    /// <summary>Instead of below the picture.</summary>
    public bool IsAmountBeside;
    public RewardTextAttributes? Attributes;

    /// <summary>The type of the reward, if it is a simple gift.</summary>
    public GiftType? Gift { get; set; }

    /// <summary>The room that picture and amount take.</summary>
    public Vector2? PreferredSize => _reward.Alive() ? _reward.Room : null;

    /// <summary>Creates an empty place of this size.</summary>
    public static EntityWrapperView Of(float size)
    {
        var slot = new EntityWrapperView { RewardSize = size };
        Group(size, size).With(slot);
        return slot;
    }

    public void Attach(RewardView reward)
    {
        _reward = reward;
        SceneObject.Add(reward.At(0, 0));
        reward.SceneObject.SiblingIndex = 0;
        reward.Resize(RewardSize, IsAmountBeside);
        reward.SetPrefix(_rewardAmountPrefix);
        if (_disableTooltip)
            reward.DisableTooltipOpened();
        if (Attributes != null)
            reward.UpdateRewardAttributes(Attributes);
    }
}

/// <summary>Makes the places of a row.</summary>
public sealed class EntityWrappers(SceneObject rewardsContainer, Func<EntityWrapperView> template)
{
    private EntityWrapperView? _overrideEntity;

    public EntityWrapperView GetEntity()
    {
        if (_overrideEntity.Alive())
            return _overrideEntity;
        var slot = template();
        rewardsContainer.Add(slot.SceneObject);
        return slot;
    }

    public void Return(EntityWrapperView slot)
    {
        if (slot != _overrideEntity)
            slot.SceneObject.DestroyNow();
    }

    /// <summary>From now on a copy of this place takes every reward.</summary>
    public void OverrideEntity(EntityWrapperView other)
    {
        if (_overrideEntity.Alive())
            _overrideEntity.SceneObject.DestroyNow();
        var copy = other.SceneObject.Clone(rewardsContainer);
        copy.Active = true;
        _overrideEntity = copy.Get<EntityWrapperView>();
    }
}
