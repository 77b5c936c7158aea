/*
 * Chooses one line of text from three: a question whether to try again, the day to play, or the
 * name of the next level.
 */
using System.Globalization;
using DefaultNamespace;
using FeatureToggles.Runtime;
using Nelvora.Core;
using Nelvora.Game.Masters;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.LevelScreens.PreLevel;

/// <summary>Names the level that is about to be played.</summary>
public sealed class PreBoosterLevelView(LocalizedText levelText) : Component
{
    private IConfigDefaultsService _toggles = null!;
    private INelvoMasterProgressService _masters = null!;

    [Inject]
    public void Construct(IConfigDefaultsService toggles, INelvoMasterProgressService masters) => (_toggles, _masters) = (toggles, masters);

    public void Activate(GameState willOpenGameState, DateTime? selectedDateTime, bool hasJoinedNelvoMaster, GameState currentGameState)
    {
        // Both must hold, so a daily level without a day gets the ordinary level name.
        if (willOpenGameState == GameState.DAILYQUEST && selectedDateTime is { } day)
        {
            var isNewPuzzle = _toggles.GetToggle("new_daily_puzzle");
            // The question needs the toggle and an opening from outside the lobby; otherwise the
            // date is shown.
            levelText.SetNonLocalizedText(isNewPuzzle && currentGameState != GameState.LOBBY
                ? LocalizationUtil.GetTranslationOrDefault("TRY_AGAIN", "Try Again?") : DailyText(day));
        }
        else
        {
            levelText.SetNonLocalizedText(LevelName.Next(hasJoinedNelvoMaster ? _masters : null));
        }
    }

    /// <summary>"Play March 5", from the side where reading begins.</summary>
    private static string DailyText(DateTime day)
    {
        string[] parts =
        [
            LocalizationUtil.GetTranslation("PLAY", fixForRTL: true), LocalizationUtil.GetTranslation(day.GetMonthLocalizationKey(), fixForRTL: true),
            day.Day.ToString(CultureInfo.InvariantCulture),
        ];
        // The parts are the verb, the month and the day. For the Arabic alphabet they are joined
        // as 1, 2, 0, so the verb comes last while the month still stands before the day.
        return string.Join(' ', LocalizationUtil.IsArabicAlphabet() ? [parts[1], parts[2], parts[0]] : parts);
    }
}
