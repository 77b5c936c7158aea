/*
 * Tries a chosen level in the whole game and goes back to the editor's list afterwards. Building
 * the editor's scene adds a new LevelEditorBootstrap, which removes its predecessors and listens
 * to TestLevelService. RunTestLevel then loads the game, waits for its services and its scene, and
 * goes on into the level unless boosters are to be chosen first. The pencil button, a win or a
 * return to the lobby leads to ReturnToEditor. The static EditorLevelTest joins the two ways: it
 * is set when a try begins and cleared by the first return.
 */
using Core.Signal;
using Nelvora.Core;
using Nelvora.Core.StartUp;
using Nelvora.Game.Gallery.Developers;
using Nelvora.Game.GameLoop;
using Nelvora.Game.GameLoop.Restart;
using Nelvora.Game.LevelScreens.Commands;
using Nelvora.Game.LevelScreens.PreLevel;
using Nelvora.Game.StartUp;
using Quillfen.Nelvora.ActionSequencer;
using Utilies.SharedUtilities;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Utilies;

/// <summary>Tries a level out in the real game, from its loading on, and leads back to the editor.</summary>
public sealed class LevelEditorBootstrap : Component
{
    public const string GameSceneName = GameScenes.Game, LevelEditorSceneName = "EditorScene";

    private const float SecondsToArrive = 3, SecondsToBegin = 1, SecondsToLeave = 1;

    private readonly Listeners _signals = new();
    private readonly SceneObject _wayBack;
    private LevelController? _levelController;

    public LevelEditorBootstrap()
    {
        Screen(_wayBack = IconButton("pencil", TestLevelService.DispatchReturnToLevelEditor, Violet, 96).SceneObject.Left(8, 60).Off()).With(this);
        var canvas = SceneObject.Get<Canvas>()!;
        // FailureSign uses the same layer with order 201, so an error still shows above this
        // button.
        canvas.Layer = SortingLayers.Curtain;
        canvas.Order = 98;
    }

    /// <summary>True while the running game tries a level out. This outlives the editor's scene, and the game.</summary>
    public static bool EditorLevelTest { get; private set; }
    public static int UniqueTilesCount { get; private set; }

    protected override void OnStart()
    {
        // The object survives scene loads, so the one from the last visit is still there when the
        // editor is built again. It has to go before this one listens, or a single tap would start
        // the level twice.
        foreach (var other in GameHost.Current.World.FindAll<LevelEditorBootstrap>(includeInactive: true).Where(other => other != this).ToList())
            other.SceneObject.DestroyNow();
        TestLevelService.RunTestLevel += OnRunTestLevel;
        TestLevelService.ReturnToLevelEditor += OnReturnToEditor;
        // RunTestLevel loads another scene while it is still running, so its object must outlast
        // that load.
        SceneObject.SurvivesLoads = true;
    }

    protected override void OnDestroy()
    {
        TestLevelService.RunTestLevel -= OnRunTestLevel;
        TestLevelService.ReturnToLevelEditor -= OnReturnToEditor;
        _signals.End();
        _levelController?.LevelWon -= OnReturnToEditor;
    }

    private void OnRunTestLevel(int uniqueTilesCount, bool boosterSelection) => RunTestLevel(uniqueTilesCount, boosterSelection).Forget();
    private void OnReturnToEditor() => ReturnToEditor().Forget();

    private async Task RunTestLevel(int uniqueTilesCount, bool boosterSelection)
    {
        EditorLevelTest = true;
        UniqueTilesCount = uniqueTilesCount;
        var host = GameHost.Current;
        var scenes = host.Part<SceneSwitcher>();
        GameScenes.Define(host, GameScenes.BuildWhole);
        await scenes.Load(0).Done;
        StartUp.StartApplication();
        await Wait.Until(static () => NelvoApplication.RootContext != null, Token);
        // Popups that the lobby opens by itself would cover the level.
        var news = NelvoApplication.RootContainer.Resolve<IActionSequencerService>();
        // The pause is held in the name of this object, and Resume below has to pass the same one.
        if (!boosterSelection)
            news.Pause(this);
        await Wait.Until(() => scenes.ActiveName == GameSceneName, Token);
        _wayBack.Active = true;
        await Wait.Seconds(SecondsToArrive, Token);
        // A new player starts directly in the level, not in the lobby.
        if (!boosterSelection && GameStateManager.Instance?.IsInLobby() == true)
            new PreBoosterPlayOrRestartOrContinueCommand(
                PreBoosterPopUpLocation.Lobby, GameState.NORMALSEQUENCE, ButtonLocation.Other, isFromContinue: false)
                .Execute();
        await Wait.Seconds(SecondsToBegin, Token);
        news.Resume(this);
        _levelController = LevelManager.Instance?.LevelController;
        // Listening starts only here, so a lobby passed on the way in doesn't count as leaving.
        // With booster selection nothing listens, and the pencil is the way back.
        if (!boosterSelection)
            ReturnAfterLevel();
    }

    /// <summary>A lost level can still be continued or restarted, so it ends only when the player leaves it.</summary>
    private void ReturnAfterLevel()
    {
        _levelController?.LevelWon += OnReturnToEditor;
        _signals.Listen<GameStateChangedSignal>(OnGameStateChanged);
    }

    private void OnGameStateChanged(GameState from, GameState to)
    {
        if (to == GameState.LOBBY)
            OnReturnToEditor();
    }

    private async Task ReturnToEditor()
    {
        // A win can be followed by the lobby within the same second. The first call clears the
        // flag, so the second ends here and the game restarts once.
        if (!EditorLevelTest)
            return;
        EditorLevelTest = false;
        await Wait.Seconds(SecondsToLeave, Token);
        // The list reads this while it is built, to choose between "Welcome back" and "Levels", so
        // it is set before the restart.
        TestLevelService.SetReturnedFromLobby(true);
        LevelEditor.Define(GameHost.Current);
        new RestartGameCommand("level_editor").Execute();
    }
}
