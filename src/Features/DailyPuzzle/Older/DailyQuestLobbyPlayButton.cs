/*
 * Offers the selected day either for free or for a rewarded video, by switching between two
 * containers of which one is visible. UpdatePlayButton stores the day and chooses the container
 * through IsFree. The free button starts the game at once, while the other goes through WatchVideo
 * and WatchAndPlay to OnRewardedDone, which records the video before it plays. Construct must have
 * supplied the services before a day is set.
 */
using Data.DataBaseNS;
using Nelvora.Game.Ads;
using Nelvora.Game.Calendar;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.OfflineMode;
using static Nelvora.Game.Presentation.Theme.Pieces;
using TimeProvider = Core.TimeProvider;

namespace UI.Sorvander;

/// <summary>
/// Plays a day of the older calendar. Today is free; a day that was missed costs a video, once. Only used if <c>new_daily_puzzle</c> is false.
/// </summary>
public sealed class DailyQuestLobbyPlayButton : Component
{
    private const string Placement = "DailyRewardedVideoWatched";

    private readonly LocalizedText _playButtonText = Label("", Words.On(Green).At(56), 560), _playButtonTextWithVideo;
    private readonly SceneObject _playButtonContainerWithVideo, _playButtonContainerWithoutVideo;
    private DailyQuestService _quest = null!;
    private IUserAdsInfoService _adsInfo = null!;
    private IAdsManager _ads = null!;
    private IOfflineService _offline = null!;
    private DateTime _selectedDailyDateTime;

    /// <summary>
    /// The services arrive only later, in Construct, so the video button gets a function that reads
    /// _ads when it is called instead of a value taken now.
    /// </summary>
    public DailyQuestLobbyPlayButton() => Group(760, 240,
        _playButtonContainerWithoutVideo = PlayButton("Play", _playButtonText, StartGame).At(0, 0).SceneObject,
        _playButtonContainerWithVideo = VideoButton(WatchVideo, () => _ads.IsRewardedAdLoaded, out _playButtonTextWithVideo, 760, 200)
            .At(0, 0)
            .SceneObject.Off())
        .With(this);

    [Inject]
    public void Construct(DailyQuestService quest, IUserAdsInfoService adsInfo, IAdsManager ads, IOfflineService offline) =>
        (_quest, _adsInfo, _ads, _offline) = (quest, adsInfo, ads, offline);

    /// <param name="dateTime">The day to play.</param>
    /// <param name="day">The date as the player reads it.</param>
    public void UpdatePlayButton(DateTime dateTime, string day)
    {
        _selectedDailyDateTime = dateTime;
        // Brings the button back after DeactivatePlayButton has hidden it for another month.
        SceneObject.Active = true;
        LocalizePlayButtonTexts(day);
        ShowPrice(IsFree(dateTime));
    }

    /// <summary>If everything is won, there is no button.</summary>
    public void DeactivatePlayButton() => SceneObject.Active = false;

    public void StartGame() => _quest.Play(_selectedDailyDateTime);

    /// <summary>
    /// One reason is enough. The last one compares dates without the time, by the game's current
    /// time.
    /// </summary>
    private bool IsFree(DateTime day) =>
        PlayerData.NoAdsPurchased
        || !_adsInfo.ShouldRequestRewarded()
        || QuestData.IsDailyRewardedVideoWatched(day)
        || day.Date == TimeProvider.Current.Now.Date;

    private void LocalizePlayButtonTexts(string day)
    {
        _playButtonText.SetNonLocalizedText(day);
        var play = LocalizationUtil.GetTranslation("Play", fixForRTL: true);
        // The word order follows the script of the translated word: "Play 5 May" in left-to-right
        // text, but the day first if the translation has right-to-left letters.
        _playButtonTextWithVideo.SetNonLocalizedText(LocalizationUtil.ContainsRtlLetter(play) ? $"{day} {play}" : $"{play} {day}");
    }

    private void ShowPrice(bool isFree)
    {
        _playButtonContainerWithoutVideo.Active = isFree;
        _playButtonContainerWithVideo.Active = !isFree;
    }

    private void WatchVideo()
    {
        if (RewardedVideos.AreThere(_ads, _offline))
            WatchAndPlay(_ads, _selectedDailyDateTime).Forget();
    }

    /// <summary>
    /// The day is passed in because the player may select another one while the video runs. Without
    /// an earned reward nothing is recorded and the price stays.
    /// </summary>
    private async Task WatchAndPlay(IAdsManager ads, DateTime day)
    {
        if ((await ads.ShowRewardedVideo(Placement)).IsEarned)
            OnRewardedDone(day);
    }

    private void OnRewardedDone(DateTime day)
    {
        // Recorded first, since IsFree reads it on the next line. If the video was for the 3rd and
        // the 5th is selected by now, the 3rd is paid for, the price of the 5th is shown, and no
        // game starts.
        QuestData.DailyRewardedVideoWatched(day);
        ShowPrice(IsFree(_selectedDailyDateTime));
        if (day == _selectedDailyDateTime)
            StartGame();
    }
}
