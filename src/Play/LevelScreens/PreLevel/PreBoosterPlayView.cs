/*
 * Decides which play button is visible and which word the two ordinary ones carry, from the
 * arguments of Activate and one toggle.
 */
using FeatureToggles.Runtime;
using Nelvora.Core;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.LevelScreens.PreLevel;

/// <summary>The button that begins the level, in the words of where the player comes from.</summary>
public sealed class PreBoosterPlayView(
    LocalizedText buttonText, SceneObject defaultPlayButton, LocalizedText nelvoMasterButtonText,
    SceneObject nelvoMasterPlayButton, DailyPuzzlePlayButton? dailyPuzzlePlayButton = null)
    : Component
{
    private const string PlayLocalizationKey = "PLAY", RestartLocalizationKey = "RESTART", ContinueLocalizationKey = "CONTINUE";

    private IConfigDefaultsService _toggles = null!;

    [Inject]
    public void Construct(IConfigDefaultsService toggles) => _toggles = toggles;

    public void Activate(
        PreBoosterPopUpLocation preBoosterPopUpLocation, bool hasJoinedNelvoMaster, GameState willOpenGameState, DateTime? selectedDateTime)
    {
        // This flag rules out the two ordinary buttons, so a view with a daily button shows
        // exactly one of its three. The popup uses its view without a daily button just for the
        // normal sequence, where the flag is false.
        var isDailyPuzzleFailScreen = willOpenGameState == GameState.DAILYQUEST && preBoosterPopUpLocation == PreBoosterPopUpLocation.FailScreen
            && _toggles.GetToggle("new_daily_puzzle");
        defaultPlayButton.Active = !isDailyPuzzleFailScreen && !hasJoinedNelvoMaster;
        nelvoMasterPlayButton.Active = !isDailyPuzzleFailScreen && hasJoinedNelvoMaster;
        if (dailyPuzzlePlayButton != null)
        {
            dailyPuzzlePlayButton.SceneObject.Active = isDailyPuzzleFailScreen;
            // The button is set up even while hidden, so that it keeps no origin or day from an
            // earlier opening.
            dailyPuzzlePlayButton.Initialize(openedFromFailLevel: isDailyPuzzleFailScreen);
            dailyPuzzlePlayButton.SelectedDateTime = selectedDateTime;
        }
        // There is no default arm: a location without a word of its own throws here, so a new one
        // needs an entry.
        var key = preBoosterPopUpLocation switch
        {
            PreBoosterPopUpLocation.FailScreen => RestartLocalizationKey,
            PreBoosterPopUpLocation.Lobby => PlayLocalizationKey,
            PreBoosterPopUpLocation.WinScreen => ContinueLocalizationKey,
        };
        buttonText.SetLocalization(key, key);
        nelvoMasterButtonText.SetLocalization(key, key);
    }
}
