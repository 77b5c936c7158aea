/*
 * Shows one of two buttons in the same place, one that continues a lost level for coins and one
 * that does it for a rewarded video. Activate decides which is visible and sets the texts, so it
 * has to run after injection and again whenever the choice may have changed. The coin button goes
 * straight to the revive service. The video button waits for the video and revives only if it was
 * earned and the level still counts as failed.
 */
using Nelvora.Game.Ads;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.OfflineMode;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Fail;

/// <summary>
/// Brings the player back into the level for coins, or for a video if the configuration says so. After a bomb, another button does that.
/// Only used if <c>are_you_sure_new_logic</c> is false.
/// </summary>
public sealed class PlayOnButtonController : BaseFailScreenContentFlowButton
{
    /// <summary>
    /// UndoButtonController and PlayOnScreenLifeSystem use this size too, because the undo button
    /// takes the same place.
    /// </summary>
    internal const float Width = 760, Height = 200;

    private readonly LocalizedText _price = ButtonLabel(Green, Width, Height), _offer;
    private readonly SceneObject paidPlayOnButtonView, rewardedPlayOnButtonView;
    private readonly string? _rewardedPlace;
    private IAreYouSureReviveService _revives = null!;
    private RewardedBoostersModule _videos = null!;
    private IOfflineService _offline = null!;
    private IAdsManager _ads = null!;
    /// <summary>
    /// True while a video is awaited, so that a second press can't start another one.
    /// </summary>
    private bool _isWatching;

    /// <param name="rewardedPlace">The video's place in reports; by default, it depends on why the level was lost.</param>
    public PlayOnButtonController(string? rewardedPlace = null) : base(ButtonType.PLAYON)
    {
        _rewardedPlace = rewardedPlace;
        paidPlayOnButtonView = Button(_price, PlayOnForCoins, Green, Width, Height);
        rewardedPlayOnButtonView = VideoButton(() => PlayOnForVideo().Forget(), out _offer, Width, Height);
        Group(Width, Height, paidPlayOnButtonView, rewardedPlayOnButtonView).With(this);
        paidPlayOnButtonView.Name = "Play on";
    }

    /// <summary>
    /// Only an explicit false means out of space. Without a running level the comparison is with
    /// null, and the reason is out of time.
    /// </summary>
    private static AreYouSureReason Reason =>
        LevelManager.Instance?.MoreTimeReason == false ? AreYouSureReason.OutOfSpace : AreYouSureReason.OutOfTime;

    [Inject]
    public void Construct(IAreYouSureReviveService revives, RewardedBoostersModule videos, IOfflineService offline, IAdsManager ads) =>
        (_revives, _videos, _offline, _ads) = (revives, videos, offline, ads);

    public override void Activate()
    {
        // Hidden only after a bomb; without a level the button stays visible. UndoButtonController
        // tests the opposite, so the two are not shown together.
        SceneObject.Active = LevelManager.Instance?.BombWentOff != true;
        rewardedPlayOnButtonView.Active = _videos.ShouldShowRewardedInterForPlayOn;
        paidPlayOnButtonView.Active = !rewardedPlayOnButtonView.Active;
        var (key, text, offer) = Reason == AreYouSureReason.OutOfTime
            ? (AreYouSureConst.MoreTimeKey, AreYouSureConst.MoreTimeDefault, "More time")
            : (AreYouSureConst.PlayOnKey, AreYouSureConst.PlayOnDefault, "Play on");
        // Both labels are set although one button is hidden. The coin label also gets the current
        // price, while the video label uses its English text as the key.
        _price.SetLocalization(key, text, _revives.PlayOnPrice);
        _offer.SetLocalization(offer, offer);
    }

    private void PlayOnForCoins()
    {
        InvokeOnButtonClick();
        _revives.TryPlayOnForCoins(Reason);
    }

    /// <summary>Continues the level after a video. One that wasn't seen to its end changes nothing.</summary>
    private async Task PlayOnForVideo()
    {
        if (_isWatching)
            return;
        // The press is passed on before the check for videos, so it counts even if there is none
        // to show.
        InvokeOnButtonClick();
        if (!RewardedVideos.AreThere(_ads, _offline))
            return;
        // Set only after the early return above, which would otherwise leave the button locked.
        _isWatching = true;
        var (isEarned, _) = await _ads.ShowRewardedVideo(
            _rewardedPlace ?? (Reason == AreYouSureReason.OutOfTime ? "MORE_TIME" : "PLAY_ON"));
        _isWatching = false;
        // The level may have moved on during the await, so its state is read again before anything
        // is used up. If it can't continue, Activate chooses between coins and video afresh.
        if (isEarned && LevelManager.Instance?.levelState == LevelState.LevelFailed)
            OnRewardedInterCompleteForPlayOn();
        else
            Activate();
    }

    private void OnRewardedInterCompleteForPlayOn()
    {
        _videos.UsePlayOn();
        _revives.PlayOnForVideo(Reason);
    }
}
