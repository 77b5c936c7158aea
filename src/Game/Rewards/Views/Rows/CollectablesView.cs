using Nelvora.Engine.Particles;
using Nelvora.Game.Rewards.Flights;
using Quillfen.Nelvora.Common;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Rewards.Runtime;

/// <summary>Shows collected rewards, one after the other, on their way to the player.</summary>
public class CollectablesView : RewardsHolderViewBase
{
    /// <summary>How much of the longest way is waited for when all have set out.</summary>
    public float _collectableAnimationDelayPercentage = 0.75f;

    /// <summary>Creates the place of a reward. If that isn't a <see cref="CollectableEntityWrapperView"/>, the reward stays at rest.</summary>
    public Func<EntityWrapperView> collectableTemplate = static () => Rising(110);

    /// <summary>Needed on a page that hides the lobby's counters.</summary>
    public CoinPurse? Purse { get; init; }

    /// <summary>The view moves to the rewards' place, so it gets an object of its own and leaves the popup where it is.</summary>
    public static CollectablesView Over(SceneObject popup, ParticleSystem? keeper = null)
    {
        var place = Group(0, 0);
        popup.Add(place);
        return place.Add(new CollectablesView { collectableTemplate = () => Rising(110, keeper: keeper) });
    }

    /// <summary>Does nothing, since these rewards are shown only on their way.</summary>
    public override void SetRewards(GenericRewardsData? rewardsData, TooltipAnalyticData tooltipAnalyticData) { }

    /// <summary>Ends when the player has the rewards, even if the view was closed.</summary>
    public async Task PlayCollectAnimation(Vector3 anchor, GenericRewardsData rewards)
    {
        RewardsHolder.ClearViews();
        Transform.Position = anchor;
        var slots = RewardsHolder.CreateCollectableEntities(rewards);
        OnPreCollectAnimation();
        foreach (var slot in slots)
        {
            slot.Purse = Purse;
            slot.HoldCounter();
        }
        var longest = 0f;
        foreach (var slot in slots)
        {
            await slot.PlayCollectAnimation();
            longest = MathF.Max(longest, slot.GetAnimationLength());
        }
        await Wait.Seconds(longest * _collectableAnimationDelayPercentage);
    }

    protected override EntityWrapperView MakeEntity() => collectableTemplate();

    /// <summary>When the places stand, before the first reward sets out.</summary>
    protected virtual void OnPreCollectAnimation() { }

    /// <summary>Appears and flies up. A large one stays for a moment, since the player has worked for it.</summary>
    public static CollectableEntityWrapperView Rising(float size, float secondsToSee = 0.25f, ParticleSystem? keeper = null)
    {
        var slot = new CollectableEntityWrapperView { RewardSize = size, Keeper = keeper };
        var place = Group(0, 0).With(slot).Off();
        // A collected reward must not block the next tap.
        place.Add(new CanvasGroup { BlocksRaycasts = false });
        slot._collectScenario = [Show(place), Pop(place, 0.25f), Meanwhile(Call(() => slot.Leave(secondsToSee))), Pause(secondsToSee)];
        return slot;
    }
}
