using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.GenericProgress.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.GenericProgressLiveOp.Runtime;

/// <summary>One mission of the trip: the way up to a cloud, and what waits on it. The duck lands on one side by turns.</summary>
internal static class CloudPlace
{
    /// <summary>From a cloud's upper edge to below the button that takes what waits on it.</summary>
    public const float PrizeDepth = 170;

    private const float Width = 950, Pitch = 480, MeadowHeight = 190, Side = 255, ButtonWidth = 300;

    public static GenericProgressScrollItems.Template First { get; } = new(static () => Make(from: -120, to: Side, ground: MeadowHeight));
    public static GenericProgressScrollItems.Template ToTheLeft { get; } = new(static () => Make(Side, -Side));
    public static GenericProgressScrollItems.Template ToTheRight { get; } = new(static () => Make(-Side, Side));

    private static GenericProgressScrollItem Make(float from, float to, float ground = 0)
    {
        // Beside the way that the duck flies.
        var presentsAt = -to * 1.02f;
        var row = new RewardsHolderView { PictureSize = 112 };
        GenericProgressRewardComponent? rewards = null;
        SceneObject presents = Group(480, 120, row.SceneObject.Bottom(0)), count = CountingBar(190, 50, out var steps, Green);
        SceneObject taken = Icon("check", 96).SceneObject.Off(), rising = Group(0, 0);
        SceneObject? collect = null;
        collect = Button("Collect", Collect, Orange, ButtonWidth, 104).SceneObject.Off();
        var place = Group(Width, Pitch + ground,
            TripArt.Cloud(300, 0.4f).At(-to * 1.35f, ground / 2 - 60), TripArt.Cloud(190, 0.3f).At(to * 1.5f, ground / 2 + 40),
            TripArt.Cloud().Top(-TripArt.CloudGround), presents.Top(-112, presentsAt), taken.Top(-84, presentsAt), count.Top(58, presentsAt), collect.Top(34, presentsAt));
        place.Add(rising);
        if (ground > 0)
            place.Add(TripArt.Meadow(Width, ground + 50).Bottom(-20));
        var looks = new GenericProgressRewardsHolderScenario
        {
            idleMissionScenario = [Show(presents, count), Steps.Hide(taken, collect)],
            completeMissionScenario = [Steps.Hide(count), Sound(SoundFxType.GiftSound), Meanwhile(Pulse(presents)), Pop(collect)],
            idleCompleteMissionScenario = [Show(presents, collect), Steps.Hide(taken, count)],
            claimMissionScenario = [Steps.Hide(collect, presents), Pop(taken)],
            idleClaimedMissionScenario = [Show(taken), Steps.Hide(collect, count, presents)],
        };
        rewards = place.Add(new GenericProgressRewardComponent
        {
            rewardsHolder = place.Add(new GenericProgressRewardsHolderView(row, looks)),
            collectablesView = rising.Add(new CollectablesView()),
            collectAnimationAnchor = presents,
        });
        return place.Add(new GenericProgressScrollItem
        {
            progressBarComponent = steps,
            rewardComponent = rewards,
            CharacterStartOffset = new Vector2(Width / 2 + from, ground * 0.72f),
            CharacterEndOffset = new Vector2(Width / 2 + to, Pitch + ground),
        });

        void Collect()
        {
            // They are on their way before the place looks empty.
            collect!.Active = presents.Active = false;
            rewards!.OnClickClaimButton();
        }
    }
}
