using Nelvora.Engine.Views;
using Nelvora.Game.Screens;
using Quillfen.ScenarioEditor;

namespace Nelvora.Game.Lobby.Pages;

/// <summary>A page from which levels are played. It looks different once the last level has been won.</summary>
public class LobbyScreen : Screen, IPlayPage
{
    protected readonly PlayButton playButton = new(isOnLobby: true);
    protected readonly List<LobbyWidget> widgets = Templates.CreateAll<LobbyWidget>(LobbyWidget.Place);
    protected ScenarioBase? regularProgressScenario, regularWithSecondaryProgressionScenario,
        egtProgressScenario, eligibleEgtScenario, joinEgtScenario;

    public override string GetName() => nameof(LobbyScreen);

    /// <summary>Something that covers the page is about to leave.</summary>
    public virtual void Arrive() { }

    public RectTransform GetPlayButtonRectTransform() => Placing.RectOf(playButton);

    public void ActivatePlayButton() => playButton.MakeButtonInteractable();
    public void DeactivatePlayButton() => playButton.MakeButtonUninteractable();

    /// <summary>Lets the button be pressed while the rest of the page can't.</summary>
    public void SetPlayButtonIgnoreParentGroups(bool state) => playButton.ShouldIgnoreParentGroups(state);
}

/// <summary>Shows an explaining picture on the first visit, and never again.</summary>
public class LobbyScreenFlat : LobbyScreen
{
    protected Image? tutorialImage;

    public override void Activate(ScreenArguments? screenArguments)
    {
        tutorialImage?.SceneObject.Active = false;
        base.Activate(screenArguments);
    }
}
