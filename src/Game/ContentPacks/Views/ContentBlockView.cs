/*
 * Builds one pack's card once in the constructor, then refills it with each SetData call. Six
 * prepared scenarios switch the card's parts: SetData runs the one that fits the pack's state, and
 * a successful claim runs the collecting one. ShowArea, shared by both paths, rebuilds the picture
 * and decides between the narrow layout with texts beside it and the wide one for won packs. The
 * pack last given to SetData is kept in _shown, which claiming and the collecting scenario read,
 * so SetData has to come first.
 */
using Nelvora.Engine.Particles;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using UI;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.ContentPacks.Views;

/// <summary>One pack: a picture of its area, the player's progress in it, and the prize at its end.</summary>
public sealed class ContentBlockView : Component
{
    public const float Width = 986, Height = 372;
    /// <summary>
    /// The view sits 18 from the left edge, so the wide one leaves the same margin on both sides:
    /// 18 + 950 + 18 = 986, the card's width.
    /// </summary>
    private const float StickerSize = 84, BarWidth = 440, BarHeight = 56, ViewWidth = 440, WideView = 950, ViewHeight = 336, Beside = 226;
    private const float LeapSeconds = 0.7f, LeapHeight = 110;

    private readonly LocalizedText contentNameText = Label("", LargeInk, 456),
        _wonName = Ribbon("", 560, Orange, 92), progressText, unlockText = Label("", Ink, 480);
    private readonly AsyncImage contentSticker;
    /// <summary>
    /// The area has a holder of its own, so that ShowArea can replace its content without touching
    /// the sparkles, sticker and ribbon beside it.
    /// </summary>
    private readonly SceneObject _view, _area = Group(0, 0), _inHole, _bar, _lock, _tick, collectHolder;
    private readonly ParticleSystem _sparkles = Sparkles(240);
    private readonly Action<float> _fill;
    private readonly RewardsHolderView rewardsHolderView = new(480) { PictureSize = 96, HasAmountsBeside = true };
    private readonly ScenarioBase lockedScenario, unlockedScenario, claimableScenario, nextScenario, comingSoonScenario, collectScenario;
    private readonly Action<ClaimedPack> _claimed;
    private ContentBlockViewData? _shown;

    /// <param name="claimed">Celebrates the pack when the player has claimed its prize.</param>
    public ContentBlockView(Action<ClaimedPack> claimed)
    {
        _claimed = claimed;
        SceneObject sticker, current, plain;
        var bar = ProgressBar(BarWidth, BarHeight);
        progressText = NumberOn(bar.SceneObject);
        _fill = filled => bar.stepProgressImage!.fillAmount = filled;
        sticker = Group(StickerSize, StickerSize);
        sticker.Add(new Floating(height: 6, seconds: 3));
        Group(Width, Height,
            Group(Width, Height, plain = Card(Cream, Width, Height), current = Card(Gold, Width, Height)),
            _view = Group(
                ViewWidth, ViewHeight, _area, Group(0, 0).At(0, 2).With(_sparkles),
                _inHole = Group(StickerSize, StickerSize, sticker.At(0, 0)).At(0, 2), _wonName.Bottom(-24),
                _lock = Icon("lock", 104).Corner(new Vector2(1, 0), 14, 12), _tick = Icon("tick", 104).Corner(new Vector2(1, 0), 14, 12))
                .Left(18),
            contentNameText.At(Beside, 120),
            _bar = bar.SceneObject.At(Beside, 34),
            unlockText.At(Beside, 34),
            rewardsHolderView.SceneObject,
            collectHolder = Button("Claim", OnClaimButtonClicked, Green, 400, 110).SceneObject.At(Beside, -112))
            .With(this);
        SceneObject.Add(new Ground(Cream));
        contentSticker = sticker.Add(new AsyncImage());
        // This scenario and the next four each settle the bar, lock, tick, unlock text and claim
        // button, so they can follow one another in any order. A new part that depends on the
        // state must be added to all five.
        lockedScenario = [Only(plain), Hide(_bar, _tick, collectHolder), Show(_lock, unlockText)];
        unlockedScenario = [Only(plain), Hide(_bar, _lock, unlockText, collectHolder), Show(_tick)];
        nextScenario = [Only(current), Hide(_lock, _tick, unlockText, collectHolder), Show(_bar)];
        claimableScenario = [Only(current), Hide(_bar, _lock, _tick, unlockText), Show(collectHolder), Pulse(collectHolder, 1.1f)];
        comingSoonScenario = [Only(plain), Hide(_bar, _lock, _tick, unlockText, collectHolder)];
        // Runs only after a claim, so it hides just the button and leaves out the bar, lock and
        // unlock text, which the claimable scenario has already hidden. The calls read _shown when
        // they run, since it is still null while the scenario is built.
        collectScenario =
        [
            Only(plain), Hide(collectHolder), Call(() => rewardsHolderView.SetRewards(null, default)),
            Call(() => ShowArea(_shown!, isWon: true)), Pop(_tick),
        ];
    }

    /// <summary>
    /// Every state needs an arm in the switch at the end, because a value without one throws when
    /// the card is shown.
    /// </summary>
    public void SetData(ContentBlockViewData block)
    {
        _shown = block;
        contentNameText.SetLocalization(block.Id, block.Id);
        _wonName.SetLocalization(block.Id, block.Id);
        contentSticker.Load(block.Sticker);
        // The backend may still have to tell what the prize is.
        var isWon = block.State is ContentBlockState.Unlocked or ContentBlockState.HoleMaster
            || block is { State: ContentBlockState.Claimable, Rewards: null };
        ShowArea(block, isWon);
        rewardsHolderView.SetRewards(isWon ? null : block.Rewards, new TooltipAnalyticData(true));
        // A claimable prize moves up to make room for the claim button below it.
        rewardsHolderView.SceneObject.At(Beside, block.State == ContentBlockState.Claimable ? 16 : -90);
        // The cast keeps the fraction: 3 of 12 fills 0.25. Progress beyond the target stays at 1,
        // and a target of 0 gives an empty bar instead of a division by zero.
        _fill(block.Target > 0 ? Math.Clamp((float)block.Progress / block.Target, 0, 1) : 0);
        progressText.SetLocalization("{0}/{1}", "{0}/{1}", block.Progress, block.Target);
        // The stored level counts from 0, so 19 is shown as level 20.
        unlockText.SetLocalization("content_block_unlock", "Unlocks at level {0}", block.UnlockLevel + 1);
        (block.State switch
        {
            ContentBlockState.Unlocked => unlockedScenario,
            ContentBlockState.Current => nextScenario,
            ContentBlockState.Claimable => isWon ? unlockedScenario : claimableScenario,
            ContentBlockState.Locked => lockedScenario,
            ContentBlockState.ComingSoon or ContentBlockState.HoleMaster => comingSoonScenario,
        }).ExecuteSafe();
    }

    public void OnClaimButtonClicked()
    {
        // Without a prize to take, the card stays as it is and nothing is celebrated.
        if (PackPrizes.Take(_shown) is not { } claimed)
            return;
        collectScenario.ExecuteSafe();
        _claimed(claimed);
    }

    /// <summary>Where there is nothing more to win, the area fills the whole card.</summary>
    private void ShowArea(ContentBlockViewData block, bool isWon)
    {
        contentNameText.Whole.Active = !isWon;
        _wonName.Whole.Active = isWon;
        var width = isWon ? WideView : ViewWidth;
        Placing.RectOf(_view).SizeDelta = new(width, ViewHeight);
        // The old area must be gone at once: the loop ends only when the count falls, and Child(0)
        // below has to be the new area.
        while (_area.ChildCount > 0)
            _area.Child(0).DestroyNow();
        var look = block.State == ContentBlockState.HoleMaster ? IslandLook.Masters : IslandLook.Of(block.Scenery);
        _area.Add(AreaView(look, width, ViewHeight).At(0, 0));
        if (isWon)
            Pressable(_area.Child(0), "area", Greet);
        // Assigned for every state, so that a card reused for another pack loses its grey again.
        Placing.RectOf(_area).IsGrey = Placing.RectOf(contentSticker).IsGrey = block.State == ContentBlockState.Locked;
    }

    /// <summary>Whoever visits a won area is greeted by what lives in its hole.</summary>
    private void Greet()
    {
        SoundManager.Instance?.PlaySoundFx(SoundFxType.SpringActivation, 0, isLooping: false);
        _sparkles.Play();
        // The target is the sticker's own place, so it lands where it started. The holder leaps
        // while the sticker inside it keeps floating, so the two motions act on different objects.
        PartMotion.Of(_inHole).LeapTo(_inHole.Transform.Position, Vector2.Zero, LeapSeconds, LeapHeight);
    }
}
