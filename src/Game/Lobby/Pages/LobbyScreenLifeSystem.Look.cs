/*
 * Builds the lobby page's scene tree in the constructor and prepares the scenarios that belong to
 * it. Nothing is played here: the scenarios are only stored, and the page's activation, signal and
 * event handlers run them later. Locals such as journey and sides get their values while the
 * arguments of Screen are evaluated, so the lines after it can use them.
 */
using Nelvora.Engine.Particles;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Lobby.Offers;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Pages;

public sealed partial class LobbyScreenLifeSystem
{
    private readonly SceneObject backgroundContainer;
    private readonly SceneObject[] _edges;
    private readonly ParticleSystem playButtonParticleSystem;
    private readonly LobbyScreenPiggyBank lobbyScreenPiggyBank = new();
    private readonly NoAdsPurchaseButton noAdsPurchaseButton = new();
    private readonly LocalizedText _areaText;
    private readonly ScenarioBase _invitingScenario, _nextLevelScenario, _areaScenario;

    [Template(ScreenManager.LobbyScreen)]
    public LobbyScreenLifeSystem()
    {
        SceneObject journey, sparks, sides;
        Screen(
            backgroundContainer = Glass(),
            journey = Sides(_areaText = AreaRibbon("")),
            sides = Sides(lobbyScreenPiggyBank.Corner(new Vector2(1, 0), IconPlaces.BesidePlay, SideBottom)),
            playButton.Bottom(PlayBottom - PlayButton.Below),
            sparks = Group(0, 0).Bottom(PlayBottom + PlayHeight(isLarge: true) / 2))
            .With(this);
        _edges = [journey, sides];
        // One list serves both RoomForIcons and the loop below, so both work with the same places.
        var places = IconPlaces.All();
        SceneObject.Add(new RoomForIcons(backgroundContainer, places));
        foreach (var place in places)
        {
            sides.Add(place);
            // The place is found by name. If none bore this name, the button would not be added to
            // the page, although ActivateSequence would still initialize it.
            if (place.Name == nameof(IconContainerType.LobbyRight))
                place.Add(noAdsPurchaseButton);
        }
        foreach (var widget in widgets)
            SceneObject.Add(widget.SceneObject);
        playButtonParticleSystem = sparks.Add(Sparkles(560));

        _invitingScenario = Loop(Pause(4), Pulse(playButton, 1.06f, 0.5f));
        _nextLevelScenario = [Call(playButtonParticleSystem.Play), Pulse(playButton, 1.2f, 0.45f)];
        // The ribbon stays out of sight until GreetArea runs the scenario below: a pause of 0.8,
        // the pop, a pause of 2.5, then a fade of 0.4.
        _areaText.Whole.Active = false;
        _areaScenario = [Pause(0.8f), Pop(_areaText.Whole), Pause(2.5f), Fade(_areaText.Whole, 0, 0.4f), Hide(_areaText.Whole)];
        // The area's ribbon sits inside journey, so its name can be seen only where journey is
        // shown.
        regularProgressScenario = [Show(journey)];
        regularWithSecondaryProgressionScenario = [Show(journey)];
        eligibleEgtScenario = [Show(journey)];
        egtProgressScenario = [Hide(journey)];
        joinEgtScenario = [Hide(journey)];
    }

    /// <summary>Used in the gallery, where the player has won nothing.</summary>
    public void ShowExample() => playButton.ShowExample();
}
