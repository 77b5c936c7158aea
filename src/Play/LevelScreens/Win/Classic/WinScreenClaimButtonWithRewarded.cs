/*
 * Offers a video that multiplies the coins of a win. Activate decides whether the button is seen
 * and clears the state, then EachFrame works out the state anew from TimedRewardedButtonsData and
 * the ads manager. A press leads through Press to Watch, which alone sets RewardClaimed and calls
 * the callback if the video was earned. Construct has to run before the first frame, since
 * EachFrame and Press use the injected services.
 */
using Data.DataBaseNS;
using Modules.NelvoMaster.Scripts.Stats;
using Nelvora.Game.Ads;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.OfflineMode;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Win.Classic;

public enum ClaimButtonStates { None, ReadyToClaim, LoadingRewarded, ClaimNotReady, RewardClaimed }

/// <summary>Multiplies the coins of a win for a video, some times a day.</summary>
public sealed class WinScreenClaimButtonWithRewarded : Component, IEachFrame
{
    private const int FirstLevel = 5;

    private readonly Action _claimed;
    private readonly LocalizedText _ratio;
    private readonly SceneObject _button, _picture, _waiting;
    private IOfflineService _offline = null!;
    private IAdsManager _ads = null!;
    private LiveEventAnalyticsService _events = null!;
    private string RewardedPlaceString = "";

    /// <param name="claimed">The video was watched to its end.</param>
    public WinScreenClaimButtonWithRewarded(Action claimed)
    {
        _claimed = claimed;
        Group(560, 140, _button = VideoButton(Press, out _ratio, out _picture, out _waiting, 560, 140)).Off().With(this);
        _button.Name = "Claim";
    }

    public ClaimButtonStates currentState { get; private set; }

    [Inject]
    public void Construct(IOfflineService offline, IAdsManager ads, LiveEventAnalyticsService events) =>
        (_offline, _ads, _events) = (offline, ads, events);

    public void Activate(string placementName)
    {
        // With a progress of 4 the button stays hidden; from 5 on, TimedRewardedButtonsData
        // decides.
        SceneObject.Active = PlayerData.Progress >= FirstLevel && TimedRewardedButtonsData.ShouldShowRewardedButton();
        RewardedPlaceString = placementName;
        // This also ends a RewardClaimed from an earlier win, which would keep EachFrame from
        // updating anything.
        currentState = ClaimButtonStates.None;
        _ratio.SetNonLocalizedText($"x{TimedRewardedButtonsData.GetRewardMultiplierRatio()} <sprite=coin>");
    }

    public void Deactivate() => SceneObject.Active = false;

    /// <summary>Disables the button while a video runs, and once it has paid.</summary>
    public void EachFrame()
    {
        if (currentState == ClaimButtonStates.RewardClaimed)
            return;
        currentState = !TimedRewardedButtonsData.isWinScreenRewardedButtonReady() ? ClaimButtonStates.ClaimNotReady
            : _ads.IsRewardedAdLoaded ? ClaimButtonStates.ReadyToClaim : ClaimButtonStates.LoadingRewarded;
        _button.Active = currentState != ClaimButtonStates.ClaimNotReady;
        _waiting.Active = currentState == ClaimButtonStates.LoadingRewarded;
        _picture.Active = !_waiting.Active;
    }

    private void Press()
    {
        _events.SendRewardedButtonClickedStat(
            TimedRewardedButtonsData.GetRewardMultiplierRatio(), TimedRewardedButtonsData.GetDailyCapForImpression());
        // A press while the video is still loading passes too, and RewardedVideos.AreThere then
        // decides. The other states stop here, so a second press cannot start a second video.
        if (currentState is ClaimButtonStates.LoadingRewarded or ClaimButtonStates.ReadyToClaim
            && RewardedVideos.AreThere(_ads, _offline))
            Watch(_ads).Forget();
    }

    private async Task Watch(IAdsManager ads)
    {
        // Set before the await, so that EachFrame doesn't overwrite it while the video runs.
        // Without a reward it falls back to None, and the next frame finds the right state again.
        currentState = ClaimButtonStates.RewardClaimed;
        if ((await ads.ShowRewardedVideo(RewardedPlaceString)).IsEarned)
            _claimed();
        else
            currentState = ClaimButtonStates.None;
    }
}
