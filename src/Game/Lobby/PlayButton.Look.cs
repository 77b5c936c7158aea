/*
 * Builds the play button, large and with a cream frame in the lobby, smaller and without that
 * frame elsewhere. The constructor lays all frames and tags over each other, prepares scenarios
 * that each show one combination, and hands the parts to four controllers. UpdateViewState later
 * drives those controllers and the bonus scenario. Parts that depend on the level start switched
 * off.
 */
using Levels.Difficulty;
using Modules.RewardMultiplier.UI;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby;

public sealed partial class PlayButton
{
    /// <summary>How far its frame reaches below it.</summary>
    public const float Below = 12;

    private const float FrameWidth = 632;

    private readonly LocalizedText bonusLevelText;
    private readonly ScenarioBase bonusLevelScenario;
    private readonly SceneObject nelvoMasterParticles;
    private readonly PlayButtonRewardMultiplierController _multiplier;
    private readonly PlayButtonFrameViewController _frame;
    private readonly PlayButtonDifficultyTextController _difficultyText;
    private readonly PlayButtonLevelTextController _levelText;

    public PlayButton(bool isOnLobby)
    {
        this.isOnLobby = isOnLobby;
        var height = PlayHeight(isOnLobby);
        // One label under two names: the bonus text and the ordinary level text overwrite each
        // other, so an update may write only one of them.
        var level = bonusLevelText = Label("", Number.On(Green), 520);
        // none stands for an ordinary level. Outside the lobby it is an empty group, so that the
        // default scenario still has something to select in place of the coloured frames.
        SceneObject none, hardFrame, superHardFrame, bonusFrame;
        // Different widths end at the same right edge: 206 is centred at (632 - 206) / 2 + 20 =
        // 233 and 300 at 186, and both reach 336, which is 20 beyond the frame's half width of
        // 316.
        var (hard, superHard) = (OverEdge("Hard", 206, Red), OverEdge("Super hard", 300, SuperHard));
        var bonus = OverEdge("qv_bl_title", 300, Orange);
        var doubled = Group(220, 150, new MultiplierTimer().Top(-52), Tag("x2", 130, Orange, 86).Top(0)).Top(0, -250);
        Group(700, height + 70,
            Group(
                700, height + 70, none = isOnLobby ? Frame(Cream, height) : Group(0, 0), hardFrame = Frame(Red, height),
                superHardFrame = Frame(SuperHard, height), bonusFrame = Frame(Orange, height)),
            Pieces.PlayButton("Play", level, OnPlayButtonDown, isLarge: isOnLobby).Bottom(Below).Whole,
            hard, superHard, bonus, doubled,
            nelvoMasterParticles = Twinkles(700, 260).Off())
            .With(this);

        var (place, frames) = (Placing.RectOf(level), new LevelDifficultyPlayButtonView());
        // Each of these also hides the bonus tag, since the level shown before may have been a
        // bonus one. The hard tags are left to _difficultyText.
        frames.defaultLevelScenario = [Only(none), Hide(bonus)];
        frames.hardLevelScenario = [Only(hardFrame), Hide(bonus)];
        frames.superHardLevelScenario = [Only(superHardFrame), Hide(bonus)];
        // The masters mode shares these scenario objects, so a change to one shows in both modes.
        frames.hardNelvoMasterScenario = frames.hardLevelScenario;
        frames.superHardNelvoMasterScenario = frames.superHardLevelScenario;
        // Hides the hard tags itself, because UpdateViewState returns before _difficultyText is
        // updated when the level is a bonus.
        bonusLevelScenario = [Only(bonusFrame), Hide(hard, superHard), Show(bonus)];
        _multiplier = new([doubled], UseMultipliers: true);
        _frame = new(frames, []);
        _difficultyText = new(new LevelTextAdjusterAccordingToDifficulties(place, place, place, hard, superHard));
        _levelText = new(level);
        // Hidden until the next level's difficulty is known.
        foreach (var part in (ReadOnlySpan<SceneObject>)[hard, superHard, hardFrame, superHardFrame, bonusFrame, bonus, doubled])
            part.Off();
    }

    /// <summary>Used by the gallery: shows the player's next level, as if it were like any other.</summary>
    public void ShowExample() => _levelText.UpdateNormalLevelText(PlayButtonDisplayType.Level);

    private static SceneObject Frame(Look look, float height) => Card(look, FrameWidth, height + 32).Bottom(-4);

    /// <summary>A label about the level, over the frame's upper right corner.</summary>
    private static SceneObject OverEdge(string text, float width, Look look) =>
        Tag(text, width, look, 72, isRimmed: look == Orange).Top(0, (FrameWidth - width) / 2 + 20).Whole;
}
