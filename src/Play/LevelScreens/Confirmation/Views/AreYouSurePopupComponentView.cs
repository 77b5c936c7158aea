/*
 * Sets the popup's header, wakes the coin display unless the reason is Quit, and runs the
 * scenarios for its look and sound. Each call of SetupPopupComponent counts as one step: the
 * entrance runs on the first call only, while the scenario for the difficulty is chosen anew on
 * each.
 */
using Nelvora.Core;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.UI.Runtime;
using Quillfen.ScenarioEditor;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>The title, the colour of the level's difficulty, and what the player can spend.</summary>
public sealed class AreYouSurePopupComponentView(LocalizedText _headerText, BaseCoinVisualizer? _coinVisualizer) : Component
{
    /// <summary>
    /// Steps shown so far. It lives as long as the view and is not reset.
    /// </summary>
    private int _popupsCounter;

    public ScenarioBase? _nelvoMastersScenario, _normalLevelScenario, _hardLevelScenario, _superHardLevelScenario, _popupComponentIn;

    /// <summary>One sound for each step.</summary>
    public List<ScenarioBase> _popupEnterSounds = [];

    public void SetupPopupComponent(AreYouSurePopupComponentData data)
    {
        _headerText.SetLocalization(data.HeaderLocalizationKey, data.HeaderDefaultText);
        if (data.Reason != AreYouSureReason.Quit)
            _coinVisualizer?.Activate();
        if (_popupsCounter == 0)
            _popupComponentIn.ExecuteSafe();
        // The index is read before it grows, so the first call takes sound 0 and the second sound
        // 1. Past the end of the list the result is null instead of an exception.
        _popupEnterSounds.ElementAtOrDefault(_popupsCounter++).ExecuteSafe();
        ScenarioFor(data).ExecuteSafe();
    }

    /// <summary>
    /// Only Normal depends on IsInNelvoMasters. A new difficulty needs its own arm, or the switch
    /// throws.
    /// </summary>
    private ScenarioBase? ScenarioFor(AreYouSurePopupComponentData data) => data.LevelDifficulty switch
    {
        LevelDifficulty.Normal => data.IsInNelvoMasters ? _nelvoMastersScenario : _normalLevelScenario,
        LevelDifficulty.Hard => _hardLevelScenario,
        LevelDifficulty.SuperHard => _superHardLevelScenario,
        LevelDifficulty.EGT => _normalLevelScenario,
    };
}
