using Core.Signal;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Storage;
using Nelvora.Game.Lobby.Tutorials;
using Newtonsoft.Json;
using Quillfen.Nelvora.NelvoPassV2.Data;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.UI.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>
/// The pass: a track of steps with a free and a golden reward each, and a vault at its end. Progress since the last visit is shown as an animation.
/// </summary>
public sealed partial class NelvoPassMainPopupView : PopupViewBase, IPopupDataInitializable<NelvoPassMainPopupViewData>
{
    private const float _delayBeforeShowProgress = 0.4f, LongestWaitForLesson = 3, FlightSeconds = 0.55f;

    private readonly NelvoPassMissionProgressViewController _missionProgressViewController;
    private NelvoPassMainPopupViewData _data = null!;
    private IUIContainerService _screens = null!;
    private ILogger _logger = null!;
    private bool _ftueProgressAnimation, _isVaultFedFromTheLeft;

    /// <summary>The object that the tooltip explains now, and the one that it explained before the present touch.</summary>
    private SceneObject? _explained, _explainedBefore;

    /// <summary>The progress that the popup last showed.</summary>
    private sealed record ProgressData(int MissionIndex, int Progress);

    private NelvoPassLiveOpData Pass => _data.Pass;
    private ProgressData Now => ProgressIn(Pass);

    /// <summary>A step that asks for no points is reached already, and would show "0/0".</summary>
    private ProgressData Beginning => new(Math.Max(Pass.Config.Missions.FindIndex(static mission => mission.TargetPoint > 0), 0), 0);

    [Inject]
    public void Inject(IUIContainerService screens, ILogger logger) => (_screens, _logger) = (screens, logger);

    public void Initialize(NelvoPassMainPopupViewData data)
    {
        _data = data;
        _timer.BindTimer(data.TimeLeft);
        ShowBought(data.IsPurchased);
        // Nobody is asked again to buy what is about to open.
        _activateButton.SceneObject.Active &= !data.HasRoadToOpen;
        _price.SetNonLocalizedText(data.Price ?? "");
        _price.Whole.Active = data.Price is { Length: > 0 };
        var before = GetSavedProgress();
        // Saved at once, so that this progress isn't shown again even if the animation is interrupted.
        SaveProgress(_data);
        _missionProgressViewController.ShowInitialProgress(data, before.MissionIndex, GetVaultValue(before));
        var pointer = GameHost.Current.Part<Pointer>();
        pointer.TouchedDown += CloseTip;
        AtEnd(() => pointer.TouchedDown -= CloseTip);
        Listen<NelvoPassOfferRewardsClaimedSignal>(OnOfferPurchaseSuccessSignal, data.Id);
        Listen<SetIsDragEnableSignal>(SetDrag);
        _progressBarController.TriggerVaultAnimation += SendToVault;
        // Sounds of a celebration go on for a while.
        _list.DragBegan += _progressBarController.StopAllSounds;
        ShowProgress(before).Forget();
        Report(NelvoPassAnalyticsType.MainPopupOpened, data.Source, "");
    }

    private async Task ShowProgress(ProgressData before)
    {
        ShowAtOnce(before);
        if (_data.FtueAsset != null)
            await ShowNelvoPassFtue();
        else
        {
            await Wait.Seconds(_delayBeforeShowProgress, Token);
            await TryShowProgress(before);
        }
        if (_data.HasRoadToOpen)
            await OpenRoad();
        else
            LeadToPrize();
    }

    private void LeadToPrize() => _list.LeadToPrize(static step => step.HasPrize);

    /// <summary>Fills the bar once for each mission, then moves the track. A player who drags the list sees everything in its final state.</summary>
    private async Task TryShowProgress(ProgressData before)
    {
        if (before == Now)
            return;
        using var replay = CancellationTokenSource.CreateLinkedTokenSource(Token);
        _list.DragBegan += replay.Cancel;
        try
        {
            await _progressBarController.ShowProgress(CreateProgressBarItems(before), replay.Token);
            await _missionProgressViewController.ShowProgress(before.MissionIndex, Pass.State.MissionIndex, replay.Token);
        }
        catch (OperationCanceledException) when (replay.IsCancellationRequested && !IsDestroyed)
        {
            ShowBarAtOnce(Now);
            _missionProgressViewController.MoveLineAtOnce(Now.MissionIndex);
            _missionProgressViewController.FillVaultAtOnce();
        }
        finally
        {
            _list.DragBegan -= replay.Cancel;
        }
    }

    /// <summary>Each completed mission of the vault sends its coins down to it, alternating between both sides.</summary>
    private void SendToVault(SceneObject badge)
    {
        if (_missionProgressViewController.Vault is not { } vault)
        {
            _missionProgressViewController.FillVaultAtOnce();
            return;
        }
        var coins = Icon("coinPile", 120).At(0, 0).SceneObject;
        SceneObject.Add(coins);
        var (start, end) = (badge.Transform.Position, vault.Mouth);
        var aside = (start - end) with { Y = 0 } * (_isVaultFedFromTheLeft ? -0.5f : 0.5f);
        _isVaultFedFromTheLeft = !_isVaultFedFromTheLeft;
        coins.Transform.Position = start;
        coins.Transform.Along(MotionPath.CatmullRom(start, (start + end) / 2 + aside, end), FlightSeconds)
            .Ease(Ease.InOutQuad)
            .For(coins)
            .Completed(() =>
            {
                coins.Destroy();
                if (vault.Alive())
                    vault.SetVaultProgress();
            });
    }

    private void SetDrag(bool isEnabled) => _list.DragEnabled = isEnabled;

    private void ShowAtOnce(ProgressData at)
    {
        ShowBarAtOnce(at);
        _missionProgressViewController.UpdateMissionProgressInstantly(at.MissionIndex);
    }

    private void ShowBarAtOnce(ProgressData at) => _progressBarController.ShowProgressInstantly(BarOf(at.MissionIndex, at.Progress, at.Progress));

    /// <summary>Creates one bar for each mission on the way; all but the last one are full.</summary>
    private List<NelvoPassProgressBarItem> CreateProgressBarItems(ProgressData before) =>
    [
        .. from mission in Enumerable.Range(before.MissionIndex, Now.MissionIndex - before.MissionIndex + 1)
           select BarOf(mission, mission == before.MissionIndex ? before.Progress : 0, mission == Now.MissionIndex ? Now.Progress : int.MaxValue),
    ];

    private NelvoPassProgressBarItem BarOf(int index, int old, int now)
    {
        var mission = NelvoPassUtils.MissionAt(Pass, index) ?? new NelvoPassMission();
        var target = GetNormalizedTargetPoints(mission);
        return new(
            old, Math.Min(now, target), target, mission.IsBonusVault,
            mission.IsBonusVault ? mission.BonusVaultPoints : index, index == Pass.Config.Missions.Count - 1);
    }

    private static int GetNormalizedTargetPoints(NelvoPassMission mission) => mission.TargetPoint - mission.StartPoint;

    /// <summary>The number of coins in the vault at that point. A vault mission counts once it is full.</summary>
    private int GetVaultValue(ProgressData at) => Pass.Config.Missions
        .Where(
            mission => mission.IsBonusVault
                && (mission.MissionIndex < at.MissionIndex
                    || (mission.MissionIndex == at.MissionIndex && at.Progress >= GetNormalizedTargetPoints(mission))))
        .Sum(static mission => mission.BonusVaultPoints);

    private static string ProgressKeyOf(string id) => $"{id}_MissionProgress_";

    private static ProgressData ProgressIn(NelvoPassLiveOpData pass) =>
        new(pass.State.MissionIndex, Math.Max(NelvoPassUtils.GetCurrentMissionProgress(pass), 0));

    private static void SaveProgress(NelvoPassMainPopupViewData data) =>
        PlayerPrefs.Current.Set(ProgressKeyOf(data.Id), JsonConvert.SerializeObject(ProgressIn(data.Pass)));

    private ProgressData GetSavedProgress()
    {
        try
        {
            var saved = JsonConvert.DeserializeObject<ProgressData>(PlayerPrefs.Current.Get(ProgressKeyOf(_data.Id)));
            return saved is { MissionIndex: >= 0 } && saved.MissionIndex <= Now.MissionIndex ? saved : Beginning;
        }
        catch (JsonException)
        {
            return Beginning;
        }
    }

    // The first time.

    private async Task ShowNelvoPassFtue()
    {
        _ftueProgressAnimation = _guard.Active = true;
        _list.DragEnabled = false;
        await _missionProgressViewController.PlayIntroFtueTutorialAnimation(Token);
        ShowAtOnce(Now);
        _ftueProgressAnimation = false;
        Listen<LobbyTutorialDisplayedSignal>(OnLessonShown);
        Listen<LobbyTutorialCompletedSignal>(OnLessonOver);
        // Once the popup has closed, the tutorial is called off, even if it is still loading.
        AtEnd(CallOffLesson);
        SignalBus.Get<ShowNelvoPassFtueSignal>().Invoke(new(_data.Id, Pass.EventType, Pass.EventSubType, _data.Source, _data.FtueAsset));
        await Wait.Seconds(LongestWaitForLesson, Token);
        if (!_guard.Active)
            return;
        // The tutorial may never come, or too late.
        CallOffLesson();
        _guard.Active = false;
        _list.DragEnabled = true;
    }

    private void CallOffLesson() => SignalBus.Get<AbortTutorialSignal>().Invoke(Pass.EventSubType);
    private void OnLessonShown(string _) => _guard.Active = false;
    private void OnLessonOver(string _) => _list.DragEnabled = true;

    // The rewards that the player claims.

    /// <summary>
    /// The player gets the reward at once. A pack is opened after it has arrived; until then, the player can't touch anything else.
    /// </summary>
    private void Claim(NelvoPassMissionItemData item, bool isPaid, SeasonPassRewardCard card)
    {
        var reward = _data.RewardsController.GetMissionReward(item.Mission.MissionIndex, isPaid);
        var isNew = _data.RewardsController.ClaimImmediateRewards(reward, autoClaimed: false);
        if (isPaid)
            item.paidRewardClaimed = true;
        else
            item.freeRewardClaimed = true;
        card.SetState(SeasonPassRewardState.Claimed);
        LeadToPrize();
        if (!isNew)
            return;
        SignalBus.Get<NelvoPassRewardClaimedMetricSignal>().Invoke(new(reward.RewardClaimType, 1, isFinalClaim: false));
        var hasPack = RewardsUtil.GetImmediatePlayableRewards(reward.RewardsData?.Rewards ?? [], aggregate: true).Count > 0;
        (hasPack ? _screens.RunBlockedAction(Collect) : Collect()).Forget();

        async Task Collect()
        {
            try
            {
                await card.Collect(SceneObject, _treasure);
            }
            catch (Exception error) when (error is not OperationCanceledException)
            {
                _logger.Error($"Error in Claim{reward.RewardClaimType}RewardButton: {error}", NelvoPassLiveOpConst.Tag);
            }
            finally
            {
                // Even if the player closes the popup now, the packs that were won are still opened.
                _data.RewardsController.PlayClaimRewards(reward);
            }
        }
    }

    /// <summary>
    /// Why it can't be fetched, or what is in it; a tap on the golden road leads to the offer. A second tap only closes what the first has opened.
    /// </summary>
    private void Explain(NelvoPassMissionItemData item, bool isPaid, SceneObject card)
    {
        if (card == _explainedBefore)
            return;
        var isFirst = item.elementType == NelvoPassScrollElement.InitialMission;
        // The first golden step may hold nothing but the perks, and those come with the purchase.
        var (rewards, isClaimed) = isPaid
            ? (item.Mission.PaidRewards, item.paidRewardClaimed || (isFirst && item.premiumPassPurchased))
            : (item.Mission.FreeRewards, item.freeRewardClaimed);
        if (!isClaimed
            && !isFirst
            && PageOf(rewards) is { } page
            && card.GetAllInChildren<BaseGenericRewardView>().FirstOrDefault(static reward => reward.HoldsSomething) is { } closed)
        {
            closed.ShowTooltip();
            SignalBus.Get<NelvoPassTooltipOpenedSignal>().Invoke(new(rewards, "chest", page));
            return;
        }
        if (isPaid && !item.premiumPassPurchased)
        {
            ShowOffer("reward");
            return;
        }
        ShowTip(isClaimed ? "You have this already" : "Win levels to get here!", card);
        SignalBus.Get<NelvoPassTooltipOpenedSignal>().Invoke(new(
            rewards,
            isClaimed ? "collected" : "locked",
            PageOf(rewards) ?? (isClaimed ? "pass_screen_reward_collected" : "pass_screen_free_path_locked")));
    }

    private static string? PageOf(GenericRewardsData? rewards) =>
        rewards?.Rewards.FirstOrDefault() switch { GenericRewardPackData => "pack", GenericRewardChestData => "chest", _ => null };

    // The golden road.

    private void ShowOffer(string source) => SignalBus.Get<NelvoPassShowOfferPopupSignal>().Invoke(_data.Id, new(source, _data.Source));

    private void OnVaultClick(NelvoPassMissionItemData vault)
    {
        if (!vault.premiumPassPurchased)
            ShowOffer("vault");
    }

    private void OnOfferPurchaseSuccessSignal() => OpenRoad().Forget();

    private async Task OpenRoad()
    {
        ShowBought(true);
        await _boughtScenario.ExecuteCommandsSafe();
        await _missionProgressViewController.UnlockNelvoPassPath(_data);
        LeadToPrize();
        SignalBus.Get<NelvoPassPurchaseCompleted>().Invoke(_data.Id);
    }

    // Its buttons.

    private void OnActivateClicked()
    {
        ShowOffer("activate button");
        Report(NelvoPassAnalyticsType.MainPopupClicked, "activate_click", "activate_click");
    }

    private void OnInfoButtonPressed()
    {
        Report(NelvoPassAnalyticsType.MainPopupClicked, _data.Source, "information");
        Report(NelvoPassAnalyticsType.InfoPopupOpened, "", "information");
        _infoPanel.Active = true;
    }

    private void OnCloseInfoPopupPressed()
    {
        _infoPanel.Active = false;
        Report(NelvoPassAnalyticsType.InfoPopupClosed, "info_clicked", "x");
        Report(NelvoPassAnalyticsType.InfoPopupClicked, "info_clicked", "x");
    }

    private void OnCloseButtonPressed()
    {
        Report(NelvoPassAnalyticsType.MainPopupClosed, _data.Source, "x");
        // The player sees the lobby, and the badge in it, again.
        Report(NelvoPassAnalyticsType.BadgeAppeared, "", "");
        if (_ftueProgressAnimation)
            SignalBus.Get<NelvoPassFtueInstaCompleteSignal>().Invoke(Pass.EventSubType);
        Close();
    }

    private void Report(NelvoPassAnalyticsType type, string source, string clicked) =>
        SignalBus.Get<NelvoPassAnalyticsSignal>().Invoke(new(_data.Id, type, source, "", clicked));
}
