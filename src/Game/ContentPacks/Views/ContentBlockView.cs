using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using UI;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.ContentPacks.Views;

/// <summary>One pack: how far the player is in it, and the prize that waits at its end.</summary>
public sealed class ContentBlockView : Component
{
    public const float Width = 470, Height = 530;
    private const float StickerSize = 176, BarWidth = 380, PictureHeight = 206;

    private readonly LocalizedText contentNameText = Label("", LargeInk, Width - 50), progressText = Label("", Number, 300), unlockText = Label("", Ink, Width - 60);
    private readonly AsyncImage contentSticker;
    private readonly SceneObject _bar, _lock, _tick, collectHolder;
    private readonly Action<float> _fill;
    private readonly RewardsHolderView rewardsHolderView = new(Width - 60) { PictureSize = 80, HasAmountsBeside = true };
    private readonly CollectablesView collectablesView = new();
    private readonly ScenarioBase lockedScenario, unlockedScenario, claimableScenario, nextScenario, comingSoonScenario, collectScenario;
    private ContentBlockViewData? _shown;

    public ContentBlockView()
    {
        SceneObject sticker, current, plain, bright, pale;
        var bar = ProgressBar(BarWidth, 52);
        _fill = filled => bar.stepProgressImage!.fillAmount = filled;
        Group(Width, Height,
            Group(Width, Height, plain = Card(Cream, Width, Height), current = Card(Gold, Width, Height)),
            Group(Width, Height, bright = Picture(Blue), pale = Picture(Grey)),
            sticker = Group(StickerSize, StickerSize).Top(18),
            contentNameText,
            _lock = Icon("lock", 92).Top(112, 80),
            _tick = Icon("tick", 92).Top(112, 80),
            _bar = Group(BarWidth, 60, bar.At(0, 0), progressText.At(0, 2)).Top(312),
            unlockText.Top(318),
            rewardsHolderView.SceneObject.Bottom(30),
            collectHolder = Button("Claim", OnClaimButtonClicked, Green, 330, 100).SceneObject.Bottom(16),
            Group(0, 0).With(collectablesView))
            .With(this);
        contentSticker = sticker.Add(new AsyncImage());
        lockedScenario = [Only(plain), Only(pale), Hide(_bar, _tick, collectHolder), Show(_lock, unlockText)];
        unlockedScenario = [Only(plain), Only(bright), Hide(_bar, _lock, unlockText, collectHolder), Show(_tick)];
        nextScenario = [Only(current), Only(bright), Hide(_lock, _tick, unlockText, collectHolder), Show(_bar)];
        claimableScenario = [Only(current), Only(bright), Hide(_bar, _lock, _tick, unlockText), Show(collectHolder), Pulse(collectHolder, 1.1f)];
        comingSoonScenario = [Only(plain), Only(bright), Hide(_bar, _lock, _tick, unlockText, collectHolder)];
        collectScenario = [Only(plain), Hide(collectHolder), Call(() => rewardsHolderView.SetRewards(null, default)), Call(() => PlaceName(isAlone: true)), Pop(_tick)];
    }

    public void SetData(ContentBlockViewData block)
    {
        _shown = block;
        contentNameText.SetLocalization(block.Id, block.Id);
        contentSticker.Load(block.Sticker);
        PlaceName(isAlone: block.State is ContentBlockState.Unlocked or ContentBlockState.ComingSoon or ContentBlockState.HoleMaster);
        // The prize of a pack that is done is the player's already.
        rewardsHolderView.SetRewards(block.State == ContentBlockState.Unlocked ? null : block.Rewards, new TooltipAnalyticData(true));
        rewardsHolderView.SceneObject.Bottom(block.State == ContentBlockState.Claimable ? 146 : 30);
        _fill(block.Target > 0 ? Math.Clamp((float)block.Progress / block.Target, 0, 1) : 0);
        progressText.SetLocalization("{0}/{1}", "{0}/{1}", block.Progress, block.Target);
        unlockText.SetLocalization("content_block_unlock", "Unlocks at level {0}", block.UnlockLevel + 1);
        (block.State switch
        {
            ContentBlockState.Unlocked => unlockedScenario,
            ContentBlockState.Current => nextScenario,
            ContentBlockState.Claimable => claimableScenario,
            ContentBlockState.Locked => lockedScenario,
            ContentBlockState.ComingSoon or ContentBlockState.HoleMaster => comingSoonScenario,
        }).ExecuteSafe();
    }

    public void OnClaimButtonClicked()
    {
        if (_shown is not { State: ContentBlockState.Claimable, Rewards: { } rewards } block)
            return;
        // Pressed again, it would be paid again.
        block.State = ContentBlockState.Unlocked;
        Collect(block.Id, rewards).Forget();
        collectScenario.ExecuteSafe();
    }

    /// <summary>What is done, or only announced, has nothing below its name.</summary>
    private void PlaceName(bool isAlone) => contentNameText.Top(isAlone ? 330 : 222);

    private static SceneObject Picture(Look look) => Header(look, Width, PictureHeight, HolePicture(270, 84).Bottom(12));

    private async Task Collect(string id, GenericRewardsData rewards)
    {
        try
        {
            await collectablesView.PlayCollectAnimation(collectHolder.Transform.Position, rewards);
        }
        finally
        {
            BaseData.SaveTogether(() =>
            {
                SignalBus.Get<ContentPackRewardClaimedSignal>().Invoke(id);
                SignalBus.Get<ClaimImmediateRewardsSignal>().Invoke(
                    rewards.Rewards, InventoryUpdatePayload.CreateInventoryUpdate(InventoryUpdateReason.Collection, isWithCachedDefaults: false));
            });
        }
    }
}
