/*
 * Holds the small controllers through which a play button changes its look: the multiplier mark,
 * the frame, the difficulty tags and the level text. They listen to nothing themselves and change
 * only when their Update methods are called. Frame and difficulty text take the same kind of state
 * and need the same value, or the frame would contradict the tag.
 */
using System.Globalization;
using Core.Signal;
using Data.DataBaseNS;
using DefaultNamespace;
using Levels.Difficulty;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Lobby;

/// <summary>Tells that levels pay twice as much for a while.</summary>
public sealed class PlayButtonRewardMultiplierController(
    SceneObject[] multiplierObjects, bool UseMultipliers,
    SceneObject? nelvoMasterMultiplierBackground = null, SceneObject? levelMultiplierBackground = null)
{
    /// <summary>
    /// The multiplier parts need a running multiplier, UseMultipliers and a display type other than
    /// AllCompleted. The two backgrounds follow the display type alone and exclude each other,
    /// whether or not a multiplier runs. Either may be null and is then skipped.
    /// </summary>
    public void Update(PlayButtonDisplayType displayType, bool hasMultiplier)
    {
        var isShown = hasMultiplier && UseMultipliers && displayType != PlayButtonDisplayType.AllCompleted;
        foreach (var part in multiplierObjects)
            part.Active = isShown;
        if (nelvoMasterMultiplierBackground != null)
            nelvoMasterMultiplierBackground.Active = displayType == PlayButtonDisplayType.NelvoMasterJoined;
        if (levelMultiplierBackground != null)
            levelMultiplierBackground.Active = displayType != PlayButtonDisplayType.NelvoMasterJoined;
    }
}

/// <summary>A frame around the button warns of hard levels.</summary>
public sealed class PlayButtonFrameViewController(LevelDifficultyPlayButtonView buttonView, SceneObject?[] otherButtons)
{
    public void Update(PlayButtonLevelDifficultyState state)
    {
        // The default state leaves the other buttons as they are. Null entries are skipped.
        if (state != PlayButtonLevelDifficultyState.Default)
        {
            foreach (var other in otherButtons)
                other?.Active = false;
        }
        // A state without an arm throws here, before any scenario has run, so a new difficulty
        // needs an arm both here and in PlayButtonDifficultyTextController.
        Action show = state switch
        {
            PlayButtonLevelDifficultyState.Default => buttonView.ShowDefaultScenario,
            PlayButtonLevelDifficultyState.LevelHard => buttonView.ShowHardLevel,
            PlayButtonLevelDifficultyState.LevelSuperHard => buttonView.ShowSuperHardLevel,
            PlayButtonLevelDifficultyState.NelvoMasterHard => buttonView.ShowHardNelvoMaster,
            PlayButtonLevelDifficultyState.NelvoMasterSuperHard => buttonView.ShowSuperHardNelvoMaster,
        };
        show();
    }
}

public sealed class PlayButtonDifficultyTextController(LevelTextAdjusterAccordingToDifficulties levelTextAdjusterAccordingToDifficulties)
{
    public void Update(PlayButtonLevelDifficultyState state)
    {
        // Five states lead to three adjustments: a hard level gets the same text with or without
        // the masters mode.
        Action adjust = state switch
        {
            PlayButtonLevelDifficultyState.Default => levelTextAdjusterAccordingToDifficulties.ActivateNormal,
            PlayButtonLevelDifficultyState.LevelHard or PlayButtonLevelDifficultyState.NelvoMasterHard =>
                levelTextAdjusterAccordingToDifficulties.ActivateHardText,
            PlayButtonLevelDifficultyState.LevelSuperHard or PlayButtonLevelDifficultyState.NelvoMasterSuperHard =>
                levelTextAdjusterAccordingToDifficulties.ActivateSuperHardText,
        };
        adjust();
    }
}

/// <summary>What the next play is.</summary>
public sealed class PlayButtonLevelTextController(LocalizedText levelText)
{
    /// <summary>
    /// TextOf returns text that is already translated, so the label must not look it up again as a
    /// key.
    /// </summary>
    public void UpdateNormalLevelText(PlayButtonDisplayType displayType) => levelText.SetNonLocalizedText(TextOf(displayType));

    /// <summary>
    /// Round and progress are stored from 0, so progress 0 gives level 1. ComingSoon shows the
    /// level's number too, and unlisted values give an empty text instead of throwing. The daily
    /// text takes its day from the signal object, which keeps the selected one.
    /// </summary>
    private static string TextOf(PlayButtonDisplayType displayType) => displayType switch
    {
        PlayButtonDisplayType.Round => LocalizationUtil.GetLocalizedNelvoMasterLevelText(PlayerData.Round + 1),
        PlayButtonDisplayType.Daily => DailyText(SignalBus.Get<OnDailyDateTimeChangedSignal>().SelectedDay),
        PlayButtonDisplayType.AllCompleted => LocalizationUtil.GetTranslation("PLAY", true),
        PlayButtonDisplayType.NelvoMasterJoined => LocalizationUtil.GetTranslation("Hole Master"),
        PlayButtonDisplayType.Level or PlayButtonDisplayType.ComingSoon => LocalizationUtil.GetLocalizedLevelText(PlayerData.Progress + 1),
        PlayButtonDisplayType.None or _ => "",
    };

    /// <summary>
    /// The order of play, month and day is the same in every language. The day has no leading zero:
    /// the 5th ends the text with 5, not 05.
    /// </summary>
    private static string DailyText(DateTime day) =>
        $"{LocalizationUtil.GetTranslation("PLAY", true)} {LocalizationUtil.GetTranslation(day.Month.GetMonthLocalizationKey(), true)} {day.Day.ToString(CultureInfo.InvariantCulture)}";
}
