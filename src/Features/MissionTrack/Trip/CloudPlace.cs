using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Rewards.Flights;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.GenericProgressLiveOp.Runtime;

/// <summary>
/// One mission of the trip: the way up to a cloud, and what waits on it. All clouds lie at the duck's right and sink straight past it;
/// the next one is large.
/// </summary>
internal sealed class CloudPlace : Component, IEachFrame
{
    /// <summary>The distance between two clouds.</summary>
    public const float Pitch = 392;

    /// <summary>The time for all stars of a cloud.</summary>
    public const float CountSeconds = 0.5f;

    private const float DuckSide = -285, NextSide = 250, ButtonWidth = 330;

    /// <summary>Distances from the screen's upper edge. Above the first one, the treasure hides the clouds.</summary>
    private const float FirstSeen = 760, WhollySeen = TripSight.HighestPrize;

    /// <summary>Distances from the screen's lower edge. Below the first one, the button covers the clouds.</summary>
    private const float LastSeen = 380, FirstWhollySeen = 520;

    /// <summary>
    /// The full bar is seen before its place is needed. At the treasure one button soon takes all: its own comes only if that doesn't.
    /// </summary>
    private const float FullBarSeconds = 0.3f, TreasureSeconds = 1.5f;

    private readonly TripSight _sight;
    private readonly TripTrail _trail = new();
    private readonly SceneObject _cloud, _count;
    private readonly bool _isLast;

    private CloudPlace(TripSight sight, CoinPurse purse, bool isLast)
    {
        _sight = sight;
        _isLast = isLast;
        var row = new RewardsHolderView { PictureSize = 112, HasAmountsBeside = true };
        GenericProgressRewardComponent? rewards = null;
        SceneObject presents = Group(520, 130, row.SceneObject.Bottom(0)).At(0, 34), bar = CountingBar(300, 68, out var steps, Green).At(0, 0);
        // Without rewards, only this place is hidden.
        SceneObject holder = Group(0, 0, presents).At(0, 0), taken = Icon("check", 112).SceneObject.At(0, 24).Off(),
            rising = Group(0, 0),
            art = Icon("tripPrizeCloud", 590).SceneObject.At(0, 0);
        presents.Add(new Ground(Cream));
        SceneObject? collect = null;
        collect = Button("Collect", Collect, Green, ButtonWidth, 112).SceneObject.Off();
        // The treasure takes this place.
        art.Active = !isLast;
        row.SceneObject.Active = !isLast;
        steps.OverrideDuration(CountSeconds, CountSeconds);
        var ground = isLast ? -172 : -98;
        var count = Group(300, 68, bar, Icon("star", 100).Left(-52)).At(0, ground);
        _cloud = Group(0, 0, art, holder, _count = Group(0, 0, count).At(0, 0), taken, collect.At(0, ground)).Top(0);
        Group(CanvasRenderer.DesignWidth, Pitch, _trail.SceneObject.Top(0), _cloud, rising).With(this);
        var looks = new GenericProgressRewardsHolderScenario
        {
            idleMissionScenario = [Show(presents, count), Steps.Hide(taken, collect)],
            completeMissionScenario =
            [
                Pause(FullBarSeconds), Steps.Hide(count), Sound(SoundFxType.GiftSound),
                Meanwhile(Pulse(presents)), Pause(isLast ? TreasureSeconds : 0), Pop(collect),
            ],
            idleCompleteMissionScenario = [Show(presents, collect), Steps.Hide(taken, count)],
            claimMissionScenario = [Steps.Hide(collect, presents), Pop(taken)],
            idleClaimedMissionScenario = [Show(taken), Steps.Hide(collect, count, presents)],
        };
        rewards = SceneObject.Add(new GenericProgressRewardComponent
        {
            rewardsHolder = holder.Add(new GenericProgressRewardsHolderView(row, looks)),
            collectablesView = rising.Add(
                new CollectablesView { Purse = purse, collectableTemplate = static () => CollectablesView.Rising(190, 0.4f) }),
            collectAnimationAnchor = presents,
        });
        Item = SceneObject.Add(new GenericProgressScrollItem
        {
            progressBarComponent = steps,
            rewardComponent = rewards,
            CharacterStartOffset = new Vector2(CanvasRenderer.DesignWidth / 2 + DuckSide, -TripSight.DuckFeet),
            CharacterEndOffset = new Vector2(CanvasRenderer.DesignWidth / 2 + DuckSide, Pitch - TripSight.DuckFeet),
            Offset = TripSight.Offset,
        });

        void Collect()
        {
            // The prizes start to fly before the place looks empty.
            collect!.Active = presents.Active = false;
            rewards!.OnClickClaimButton();
        }
    }

    public GenericProgressScrollItem Item { get; }

    public static GenericProgressScrollItems.Template On(TripSight sight, CoinPurse purse) =>
        new(() => new CloudPlace(sight, purse, isLast: false).Item);

    /// <summary>The treasure's place has no cloud of its own, since the treasure is always visible.</summary>
    public static GenericProgressScrollItems.Template OfTreasure(TripSight sight, CoinPurse purse) =>
        new(() => new CloudPlace(sight, purse, isLast: true).Item);

    /// <summary>The position of the treasure: above the clouds until the duck needs the room.</summary>
    public static float TreasureSide(float ahead) => NextSide * Smooth((2.3f - ahead) / 0.9f);

    public void EachFrame()
    {
        var height = Placing.RectOf(SceneObject).AnchoredPosition.Y + Pitch;
        var ahead = _sight.CloudsAhead(height);
        var side = _isLast ? TreasureSide(ahead) : NextSide;
        var depth = _sight.DepthOf(height);
        var inSight = Smooth((depth - FirstSeen) / (WhollySeen - FirstSeen)) * Smooth(
            (_sight.Height - depth - LastSeen) / (FirstWhollySeen - LastSeen));
        var seen = _isLast ? 1 : inSight;
        var place = Placing.RectOf(_cloud);
        _cloud.Active = seen > 0;
        _trail.SceneObject.Active = inSight > 0;
        place.MotionAlpha = seen;
        Placing.RectOf(_trail).MotionAlpha = inSight;
        place.AnchoredPosition = new Vector2(side, 0);
        if (!_isLast)
            place.LocalScale = new Vector3(ahead < 0 ? 1 - 0.26f * Smooth(-ahead) : 1 - 0.26f * Smooth((ahead - 1.1f) / 0.6f));
        // Only the next cloud shows how many wins are missing. The treasure covers its own count while it waits above its place.
        _count.Active = ahead is > -0.5f and < 1.05f && (!_isLast || depth >= TreasureCloud.Highest);
        if (ahead > 1.02f)
            _trail.Lead(new(NextSide, -Pitch), new(side, 0), fromDuck: false);
        else
            _trail.Lead(new(DuckSide, -ahead * Pitch), new(side, 0), fromDuck: true);
    }

    private static float Smooth(float share)
    {
        share = Math.Clamp(share, 0, 1);
        return share * share * (3 - 2 * share);
    }
}
