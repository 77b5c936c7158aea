/*
 * Builds the store popup from the island's data and, after a purchase, replays what the purchase
 * changed. The data already contains the new item when Initialize runs, so the view first shows
 * the state before it: bar one lower, bought card unticked, finished stage unpaid, next stage
 * locked. UpdateStoreUI then plays the item, the bar and the stage in turn, and either scrolls to
 * the next stage and unlocks it or celebrates the end and closes. All these steps depend on
 * _lastItemClicked, which keeps its value until they are done. Without a purchase the list simply
 * opens at the current stage.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Storage;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Nelvora.Game.Presentation.ProgressBars;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Tooltip.Runtime.Signals;
using Quillfen.Nelvora.TriggerResolver.Signals;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>Lists the things that can be built, stage by stage. After each building it opens again and shows the progress.</summary>
public sealed class VanityIslandStoreView : PopupViewBase, IPopupDataInitializable<VanityIslandViewData>
{
    /// <summary>
    /// Key of the stored flag by which ShowTooltip knows that the chest's contents have been shown;
    /// 0 or no entry means not yet.
    /// </summary>
    public const string TooltipAlreadyDisplayKey = "tooltip_already_display";

    private const float PanelHeight = 950, HeaderHeight = 250, BelowHeader = 28, BelowList = 26,
        RuleHeight = 146, ScrollTweenDuration = 0.5f, DelayBeforeUpdateUI = 1;

    private readonly TimerView _timerView = Timer(290, TimeFormatterKind.LegacyDurationFormatter);
    private readonly RewardsHolderView _grandPrizeHolder = new() { PictureSize = 164 };
    private readonly ProgressBarComponent _progressBar;
    private readonly CollectablesView _collectablesView = new();
    private readonly VanityIslandTokenCurrencyView _tokensCurrencyView;
    private readonly SceneObject _storeSectionsParent, _tooltipAnchor, _bubblePlace;
    private readonly ScrollView _scrollRect;
    private readonly ScenarioBase _completeBarScenario, _claimGrandprizeScenario;
    /// <summary>
    /// Passed with both lock signals, false in Initialize and true in Close, so that both refer to
    /// the same holder.
    /// </summary>
    private readonly object _islandViewLockRef = new();
    /// <summary>
    /// Same order as the stages in the data, so an index into one is valid for the other.
    /// </summary>
    private readonly List<VanityIslandStoreSectionView> _storeSectionsView = [];
    private readonly Dictionary<string, VanityIslandStoreItemView> _items = [];
    private VanityIslandViewData _currentData = new();
    /// <summary>
    /// Name of the item just bought, or null if there is nothing to replay. Clearing it too early
    /// would make CompletesStage false and skip the stage's animation.
    /// </summary>
    private string? _lastItemClicked;

    [Template("VanityIslandStore")]
    public VanityIslandStoreView()
    {
        SceneObject panel, prize, bar;
        // Rows that are scrolled up disappear under the header.
        _storeSectionsParent = Column(0, Group(VanityIslandStoreSectionView.Width, UnderHeader));
        // The last row ends above where the others fade.
        _storeSectionsParent.Get<LayoutGroup>()!.Padding = new Margins(0, 0, 0, 36);
        // The constants leave 950 - 250 - 28 - 26 = 646 for the list, and UnderHeader extends it
        // upwards behind the header. The empty group of the same height at the top of the column
        // keeps the first stage below the header when nothing is scrolled.
        var view = Group(1010, PanelHeight - HeaderHeight - BelowHeader - BelowList + UnderHeader, _storeSectionsParent).Bottom(BelowList);
        view.Add(new Mask { Radius = 40 });
        // Invisible, but takes touches, so a drag can also begin in the gaps between the cards.
        view.Add(new Image { Tint = Color.Clear, RaycastTarget = true });
        _scrollRect = view.Add(new ScrollView { Content = Placing.RectOf(_storeSectionsParent) });
        _tokensCurrencyView = new(ClickOnAddMoreVanityTokens);
        // High enough for the bubble not to cover the cross.
        _tooltipAnchor = Group(150, 150, _grandPrizeHolder.At(0, 0), _bubblePlace = Group(150, 150).At(0, 96));
        bar = Group(800, 64, CountingBar(800, 64, out _progressBar, Green).At(0, 0));
        var collected = Group(0, 0);
        collected.Add(_collectablesView);
        panel = Panel(1090, PanelHeight,
            view, Fading(1010).Bottom(BelowList),
            prize = Header(
                Violet, 1090, HeaderHeight, _timerView.Top(40, -330), Label("Build", Title, 310).Top(22),
                bar.Bottom(36, -75), _tooltipAnchor.Bottom(-4, 375)),
            collected);
        // Below the bubble that the chest opens.
        panel.Add(IconButton("close", Close, Red, 112).Corner(Vector2.One, -2, -8));
        // The island stays bright, so that the player sees what can be built. It takes no touches meanwhile.
        Screen(Glass(), panel.Bottom(-30), _tokensCurrencyView.SceneObject.Corner(new Vector2(0, 1), 84, 70)).With(this);
        prize.Add(new TutorialObject(TutorialIdMap.VanityIslandFtueStep2) { ExtraAnchorTransform = _tooltipAnchor, WithExtraAnchor = true });
        _showScenario = [ComeFrom(panel, y: -PanelHeight, seconds: 0.35f)];
        _hideScenario = [Shift(panel, y: -PanelHeight, seconds: 0.25f)];
        _completeBarScenario = [Pulse(bar, 1.1f, 0.4f)];
        _claimGrandprizeScenario = [Pulse(_tooltipAnchor, 1.7f, 0.6f), Fade(_tooltipAnchor, 0, 0.3f)];
    }

    [Sample("islandStore")]
    public static SceneObject OverTheIsland() => SampleIsland.Open(built: 4, new VanityIslandView(), new VanityIslandStoreView());

    [Sample("islandStoreFinished")]
    public static SceneObject WithNothingLeft() => SampleIsland.Open(built: 9, new VanityIslandView(), new VanityIslandStoreView());

    private int SectionsCompleted => _currentData.Sections.Count(static section => section.Completed.Value);
    private int ItemsCompleted => _currentData.Items.Count(static item => item.Completed.Value);
    private int ItemsAmount => _currentData.Items.Count();
    /// <summary>
    /// Decided by the stages and not by the single items; with no stages at all it is true, since 0
    /// equals 0.
    /// </summary>
    private bool AllItemsCompleted => SectionsCompleted == _currentData.Sections.Count;

    /// <summary>The player has just built something.</summary>
    private bool ShowsPurchase => _lastItemClicked is { Length: > 0 } name && _items.TryGetValue(name, out var card) && card.IsCompleted;

    public void Initialize(VanityIslandViewData data)
    {
        Listen<VanityIslandCloseStoreSignal>(Close);
        Listen<VanityIslandCloseVanitySignal>(Close);
        SignalBus.Get<VanityIslandLockUIToggleSignal>().Invoke(_islandViewLockRef, false);
        _currentData = data;
        // Only data of the purchased kind carries a name; any other data gives null and thus an
        // opening without a replay.
        _lastItemClicked = (data as VanityIslandPurchasedViewData)?.PurchasedItem;
        _timerView.BindTimer(data.TimeLeft);
        _grandPrizeHolder.SetRewards(data.GrandPrizeRewards, new TooltipAnalyticData("", data.Id, 0));
        _tokensCurrencyView.Initialize(data);
        // Needs _currentData and _lastItemClicked, and has to come before ShowsPurchase is asked,
        // because it fills _items.
        CreateSections();
        if (ShowsPurchase)
        {
            // Worked out once, so that the jump below and the animation after it agree on whether
            // a stage opens.
            var opensStage = OpensStage;
            // The count includes the new item already. With 4 of 9 built the bar starts at 3, and
            // UpdateCompleteItem moves it to 4.
            _progressBar.SetProgress(ItemsCompleted - 1, 0, ItemsAmount);
            // Shows the stage of the purchase. If it finished the second of three stages,
            // SectionsCompleted is 2 and the list starts at index 1, to scroll to 2 later. If it
            // finished the third, 3 - 1 gives the last stage. In the middle of the second stage
            // the count is 1 and needs no correction.
            JumpTo(SectionsCompleted - (opensStage || AllItemsCompleted ? 1 : 0));
            UpdateStoreUI(opensStage).Forget();
        }
        else
        {
            _progressBar.SetProgress(ItemsCompleted, 0, ItemsAmount);
            _tooltipAnchor.Active = !AllItemsCompleted;
            if (AllItemsCompleted)
                _completeBarScenario.ExecuteSafe();
            // With stages finished in order, the number of completed ones is also the index of the
            // first unfinished one.
            JumpTo(SectionsCompleted);
            _lastItemClicked = null;
        }
        SignalBus.Get<VanityIslandShopOpenedSignal>().Invoke(new(data, data.StoreOpenReason));
    }

    public override async Task ShowAsync()
    {
        await base.ShowAsync();
        // Opens only when the place at which it points has stopped moving.
        ShowTooltip();
    }

    /// <summary>
    /// Reached from the cross, from both close signals, from the token button and at the end of the
    /// last stage. It takes back what Initialize set up, the timer and the island's lock, before
    /// the popup itself closes.
    /// </summary>
    public override void Close()
    {
        _timerView.UnBindTimer();
        SignalBus.Get<CloseTooltipSignal>().Invoke();
        SignalBus.Get<VanityIslandLockUIToggleSignal>().Invoke(_islandViewLockRef, true);
        base.Close();
    }

    /// <summary>True if the last purchase has completed its stage.</summary>
    private bool CompletesStage => SectionOfPurchase is { Completed.Value: true };

    /// <summary>
    /// Null if no stage holds the item, as after _lastItemClicked has been cleared; CompletesStage
    /// is then false.
    /// </summary>
    private VanityIslandSectionViewData? SectionOfPurchase =>
        _currentData.Sections.Find(section => section.Items.Exists(item => item.Name == _lastItemClicked));

    /// <summary>
    /// False for the purchase that finishes the island, as no stage is left to open.
    /// </summary>
    private bool OpensStage => CompletesStage && !AllItemsCompleted;

    private void CreateSections()
    {
        // Carries news from one stage to the next round of the loop: the stage before was finished
        // by this purchase.
        var opensStage = false;
        foreach (var (index, section) in _currentData.Sections.Index())
        {
            var view = new VanityIslandStoreSectionView();
            _storeSectionsParent.Add(view.SceneObject);
            _storeSectionsView.Add(view);
            view.InitializeData(_currentData, section, index);
            // Names must be unique. A repeated name within a stage makes ToDictionary throw, and
            // in two stages the later card would replace the earlier one in _items.
            var cards = section.Items.ToDictionary(
                static item => item.Name, item => MakeCard(view, item, isFirst: index == 0 && item == section.Items[0]));
            // Has to follow the making of the cards, because ShowsPurchase looks for the bought
            // one in _items. It is true for the stage of the purchase even if that stage is not
            // complete yet.
            var showsComplete = section.Items.Exists(item => item.Name == _lastItemClicked) && ShowsPurchase;
            // A stage that has just opened is unlocked before the player's eyes.
            view.InitializeView(cards, (index > 0 && !_currentData.Sections[index - 1].Completed.Value) || opensStage, showsComplete).Forget();
            // Set anew in each round, so only the stage directly after the finished one is kept
            // locked, although its predecessor is already complete. UnlockItems opens it later.
            opensStage = showsComplete && section.Completed.Value;
        }
        var rule = Label(
            AllItemsCompleted
                ? "You have built it all! Look at it as often as you like until it floats on."
                : "Levels bring tokens. Use them before the island floats on!",
            SmallInk, 900, lines: 2);
        _storeSectionsParent.Add(Group(VanityIslandStoreSectionView.Width, RuleHeight, rule.Top(0)));
    }

    private VanityIslandStoreItemView MakeCard(VanityIslandStoreSectionView section, VanityIslandItemViewData item, bool isFirst)
    {
        var card = _items[item.Name] = new VanityIslandStoreItemView(item.Name);
        section.ItemsParent.Add(card.SceneObject);
        card.InitializeData(_currentData, item, isJustBuilt: item.Name == _lastItemClicked, isFirst);
        return card;
    }

    /// <summary>The thing, the bar, the stage, and at last the whole island.</summary>
    private async Task UpdateStoreUI(bool opensStage)
    {
        var token = Token;
        // The player can't drag the list away from the stage being shown, or against ScrollTo,
        // while the steps run.
        _scrollRect.DragEnabled = false;
        try
        {
            // A cancelled item step does not end this method. The stage step still begins, and so
            // its claim signal goes out even if the store was closed during the first wait.
            await UnlessClosed(UpdateCompleteItem(token));
            if (CompletesStage)
                await UnlessClosed(UpdateCompleteSection(SectionOfPurchase!, opensStage, token));
        }
        finally
        {
            _scrollRect.DragEnabled = true;
            // Only now, since CompletesStage, SectionOfPurchase and UpdateCompleteItem have all
            // read the name above.
            _lastItemClicked = null;
        }
        // Sent after the animations, and also if the player closed the store before they ended.
        if (AllItemsCompleted)
            SignalBus.Get<VanityIslandOnCompleteAllItemsSignal>().Invoke();
    }

    /// <summary>The player may close the list at any moment.</summary>
    private static async Task UnlessClosed(Task step)
    {
        try
        {
            await step;
        }
        catch (OperationCanceledException)
        {
            // There is nothing left to show here.
        }
    }

    private async Task UpdateCompleteItem(CancellationToken token)
    {
        await Wait.Seconds(DelayBeforeUpdateUI, token);
        // The name is set and has a card, since ShowsPurchase was true when this began. The
        // scenario takes no token, hence the check after it.
        await _items[_lastItemClicked!].CompleteItem();
        token.ThrowIfCancellationRequested();
        await _progressBar.ShowProgressAsync(ItemsCompleted - 1, ItemsCompleted, 0, ItemsAmount);
    }

    private async Task UpdateCompleteSection(VanityIslandSectionViewData section, bool opensStage, CancellationToken token)
    {
        // The prize flies even if the list is closed already, since the counters wait for it.
        SignalBus.Get<VanityIslandSectionClaimRewardsPlayedSignal>().Invoke(section);
        token.ThrowIfCancellationRequested();
        var index = _currentData.Sections.IndexOf(section);
        var view = _storeSectionsView[index];
        // Not awaited, so the reward flies while the stage changes to its tick. A stage without a
        // reward skips the flight.
        if (section.Reward is { } reward)
            _collectablesView.PlayCollectAnimation(view.CollectAnimationAnchor.Transform.Position, reward).Forget();
        await view.CompleteSection();
        token.ThrowIfCancellationRequested();
        if (opensStage)
        {
            // With stages finished in order, index + 1 exists here, because opensStage is false
            // once all of them are complete.
            await ScrollTo(index + 1);
            token.ThrowIfCancellationRequested();
            await _storeSectionsView[index + 1].UnlockItems(token);
            SignalBus.Get<VanityIslandVisualStageStartedSignal>().Invoke(_currentData.Sections[index + 1]);
            return;
        }
        // Reached only if the purchase finished the whole island: the bar pulses, the grand prize
        // swells and fades, and the store closes by itself.
        await _completeBarScenario.ExecuteCommandsSafe();
        await _claimGrandprizeScenario.ExecuteCommandsSafe();
        token.ThrowIfCancellationRequested();
        Close();
    }

    private void JumpTo(int section)
    {
        // The list has no height yet.
        LayoutPass.Run(_storeSectionsParent);
        _scrollRect.JumpTo(new(0, PlaceOf(section)));
    }

    /// <summary>
    /// Starts from the present position and sets the scroll position at each step of the tween.
    /// </summary>
    private Task ScrollTo(int section) =>
        Move.Value(_scrollRect.Y.Position, PlaceOf(section), ScrollTweenDuration, y => _scrollRect.JumpTo(new(0, y)))
            .Ease(Ease.OutQuad)
            .For(SceneObject).Done;

    /// <summary>
    /// Stage 2 lies at 2 * 500 = 1000. This holds because the column has no gap and every stage has
    /// the same height. The empty group above the first stage is left out on purpose, which makes
    /// the chosen stage stop below the header.
    /// </summary>
    private static float PlaceOf(int section) => section * VanityIslandStoreSectionView.Height;

    /// <summary>Shows the contents of the great chest, once in each visit.</summary>
    private void ShowTooltip()
    {
        // Shown only if the first grand prize is a chest and something is left to build. The flag
        // is written after these checks, so an opening that fails one of them doesn't use up the
        // showing.
        if (IsDestroyed
            || IsClosed
            || AllItemsCompleted
            || PlayerPrefs.Current.GetInt(TooltipAlreadyDisplayKey, 0) != 0
            || _currentData.GrandPrizeRewards?.Rewards is not [GenericRewardChestData chest, ..])
            return;
        SignalBus.Get<ShowTooltipSignal>().Invoke(new(new ResourceAsset(RewardsTooltip.Address),
            new RewardsTooltipData(Placing.RectOf(_bubblePlace), chest.RewardItems, new TooltipAnalyticData("", _currentData.Id, 0), 0.05f),
            default,
            Token));
        PlayerPrefs.Current.Set(TooltipAlreadyDisplayKey, 1);
        PlayerPrefs.Current.Flush();
    }

    private void ClickOnAddMoreVanityTokens()
    {
        // Closing first gives the island's lock back before anyone reacts to the request for
        // tokens.
        Close();
        SignalBus.Get<AddMoreVanityTokensSignal>().Invoke();
    }
}
