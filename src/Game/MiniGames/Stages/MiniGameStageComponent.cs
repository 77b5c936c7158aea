/*
 * Draws one row of the stage list and rebuilds it whenever the list hands it another item. SetData
 * keeps the item and fills the card. The claim button, made only for a stage with a prize, later
 * reads that item and sends it off with the place from which the prize flies.
 */
using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.MiniGameLiveOp.Runtime;

/// <summary>A stage in the list of all: what it pays, and whether it has paid.</summary>
public sealed class MiniGameStageComponent : Component, IRow<MiniGameStageViewData>
{
    public const float Width = 900, Height = 200;

    private const float ButtonWidth = 250, PrizeLeft = 290;

    private readonly SceneObject _card;
    private SceneObject? _prize;
    private MiniGameStageViewData? _data;

    public MiniGameStageComponent() => Group(Width, Height, _card = Group(Width, Height)).With(this);

    /// <summary>
    /// Is -1 until SetData has run.
    /// </summary>
    public int StageIndex => _data?.Index ?? -1;

    private Vector3 RewardsCollectionAnchor => (_prize ?? _card).Transform.Position;

    public void SetData(MiniGameStageViewData item)
    {
        _data = item;
        // A row is used again for other stages, so the old contents go first. The loop ends only
        // because DestroyNow takes the child out at once.
        while (_card.ChildCount > 0)
            _card.Child(0).DestroyNow();
        // Several have no room for their amounts beside them.
        var isAlone = item.Rewards?.Rewards.Count == 1;
        // One reward gets a picture of 124 with its amount beside it. Several, none or null get
        // the size 100 without amounts.
        var (rewards, stage) =
            (new RewardsHolderView { PictureSize = isAlone ? 124 : 100, HasAmountsBeside = isAlone }, Label("", LargeInk, 230, align: -1));
        _card.Add(Card(item.IsCurrentStage ? Gold : Sky, Width, Height, stage.Left(36), rewards.Left(PrizeLeft), StateOf(item)));
        stage.SetLocalization("MINI_GAME_STAGE", "Stage {0}", item.Index + 1);
        rewards.SetRewards(item.Rewards, default);
        // Leaves 900 - 290 - 250 - 44 = 316 for the rewards, so they don't run under the button.
        rewards.SceneObject.Add(new FittingWidth(Width - PrizeLeft - ButtonWidth - 44));
        _prize = rewards.SceneObject;
    }

    public Task OnStageCompleted() => Hop(1.08f);
    public Task OnStageSelected() => Hop(1.04f);

    public void OnClaimClicked()
    {
        SoundManager.Instance?.PlaySoundFx(SoundFxType.GiftSound, 0, isLooping: false);
        // The event's id addresses the signal, so the list that listens under this id marks the
        // stage as claimed and starts the flight.
        SignalBus.Get<MiniGameStageClaimClickedSignal>().Invoke(_data!.EventId, new(_data.Rewards, _data.Index, RewardsCollectionAnchor));
    }

    private SceneObject StateOf(MiniGameStageViewData stage)
    {
        if (stage.HasPrize)
            return Button("Claim", OnClaimClicked, width: ButtonWidth, height: 120).Right(24);
        // After the last stage, one can be current and completed at once. It then shows the check
        // or the lock, not the target.
        return stage.IsCurrentStage && !stage.IsCompleted ? Icon("target", 96).Right(56) : Icon(stage.IsClaimed ? "check" : "lock", 96).Right(56);
    }

    /// <summary>
    /// Starts at the given scale and eases back to 1, so 1.08 begins 8 percent too large.
    /// </summary>
    private async Task Hop(float scale) => await PartMotion.Of(_card).Scale(1, 0.35f).From(new Vector2(scale)).Ease(Ease.OutBack);
}
