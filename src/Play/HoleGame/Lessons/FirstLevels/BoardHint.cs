using Nelvora.Game.Lobby.Tutorials;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Tutorial;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.HoleGame.Runtime.Tutorials.View;

/// <summary>Says below the board what to do, and is never in the way.</summary>
public abstract class BoardHint : GameView
{
    protected const float BarHeight = 230;

    private readonly LocalizedText _words = Folding(Label("", Title.At(74).On(Violet), 940), 170);
    private readonly TutorialView _view;
    private readonly LobbyTutorialCanvas _whole;
    private readonly ScenarioBase _tell;

    protected BoardHint()
    {
        SceneObject back, hand;
        var root = Group(0, 0, back = Screen(), Front = Screen(LowerBar(BarHeight, _words.At(0, 10))), hand = Screen()).Fill();
        // The hint lies below popups, and below the curtain over a level that isn't ready.
        var canvas = Front.Get<Canvas>()!;
        _view = root.Add(new TutorialView(back.Get<Canvas>(), canvas));
        _view.SetScenarios(null, [Fade(root, 0)]);
        _whole = root.Add(new LobbyTutorialCanvas(back.Get<Canvas>()!, canvas, hand.Get<Canvas>()!, _view));
        _tell = [Pop(_words)];
        root.With(this);
    }

    /// <summary>Holds other parts that are drawn above the board.</summary>
    protected SceneObject Front { get; }

    protected void ShowHint(string words)
    {
        _words.SetLocalization(words, words);
        _tell.ExecuteSafe();
    }

    /// <summary>Remembers that the player has seen the hint, so that it doesn't come again.</summary>
    protected void CountAsSeen() => _whole.SaveTutorial();
    protected void Close() => _view.Close();
}
