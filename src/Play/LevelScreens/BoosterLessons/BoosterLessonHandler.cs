/*
 * Shows the lesson for one booster and takes it away again. InstantiateTemplate builds the lesson,
 * hangs it under the UI container and returns its canvas; the step's Done action sends the click
 * signal with the booster's type. Release destroys the lesson that was built last.
 */
using Modules.Booster.Scripts;
using Modules.BoosterInventory.Runtime.Signals;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Tutorials;
using Nelvora.Game.Lobby.Tutorials.Lessons;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Screens;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.BoosterLessons;

/// <summary>Points at the booster's button and says what it does.</summary>
/// <param name="key">The key of a text that the configuration may replace.</param>
public sealed class BoosterLessonHandler(BoosterType type, string? key) : ITutorialAssetHandler
{
    private SceneObject? _lesson;

    [Sample("booster_lesson")]
    public static SceneObject Magnet() => Screen(DaySky(), Make(BoosterType.Magnet, key: null));

    /// <summary>
    /// Builds its own lesson and uses neither the reference nor the token, so the returned task is
    /// already complete. UIContainer.Instance has to exist by now.
    /// </summary>
    public Task<LobbyTutorialCanvas?> InstantiateTemplate(string? lobbyTutorialCanvasRef, CancellationToken token)
    {
        _lesson = Make(type, key).SceneObject;
        UIContainer.Instance!.SceneObject.Add(_lesson);
        return Task.FromResult(_lesson.Get<LobbyTutorialCanvas>());
    }

    /// <summary>
    /// Does nothing if no lesson was built.
    /// </summary>
    public void Release() => _lesson?.Destroy();

    private static Lesson Make(BoosterType type, string? key) => new(
        new LessonPoint(
            $"{type}",
            LocalizationUtil.GetTranslationOrDefault(key ?? "", GetDefaultLocalizationValue(type), fixForRtl: false),
            BoosterToStringMapper.AsString(type))
        { StepId = $"{type}", Done = () => SignalBus.Get<BoosterTutorialButtonClickedSignal>().Invoke(type) });

    /// <summary>
    /// Each type that gets a lesson needs an arm here: Make evaluates this text before the
    /// translation is looked up, even if there is one, and a switch expression throws for a value
    /// that no arm matches.
    /// </summary>
    private static string GetDefaultLocalizationValue(BoosterType type) => type switch
    {
        BoosterType.Compass => "The compass points to what is missing. Tap it!",
        BoosterType.TimeFreeze => "This freezes the clock for a while. Tap it!",
        BoosterType.SizeIncrease => "This makes things smaller, so that they fit. Tap it!",
        BoosterType.Magnet => "The magnet pulls things into your hole. Tap it!",
    };
}
