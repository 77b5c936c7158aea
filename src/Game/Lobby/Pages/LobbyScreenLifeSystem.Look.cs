using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Particles;
using Nelvora.Engine.Scenes;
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
    private readonly ParticleSystem playButtonParticleSystem;
    private readonly LobbyScreenPiggyBank lobbyScreenPiggyBank = new();
    private readonly NoAdsPurchaseButton noAdsPurchaseButton = new();
    private readonly LocalizedText _areaText, _areaNumberText;
    private readonly Action<int, int> _showRatio;
    private readonly ScenarioBase _invitingScenario, _nextLevelScenario;

    [Template(ScreenManager.LobbyScreen)]
    public LobbyScreenLifeSystem()
    {
        SceneObject journey, sparks;
        var bar = ProgressBar(620, 58);
        _showRatio = (won, of) => bar.SetRatio(won, of);

        Screen(
            backgroundContainer = Glass(),
            journey = Group(0, 0,
                bar.Top(240), Icon("flag", 116).Top(202, -322), Icon("chest", 130).Top(200, 332),
                _areaText = Ribbon("", 620, Orange, 102).Top(422),
                _areaNumberText = Label("", Words, 400).Top(552)).Fill(),
            lobbyScreenPiggyBank.Corner(new Vector2(1, 0), 34, 418), noAdsPurchaseButton.Corner(new Vector2(1, 0), 28, 940),
            lobbyScreenGoldenTileProgress,
            playButton.Bottom(394),
            sparks = Group(0, 0).Bottom(530))
            .With(this);
        foreach (var place in IconPlaces.All())
            SceneObject.Add(place);
        playButtonParticleSystem = sparks.Add(Sparkles(560));

        _invitingScenario = Loop(Wait(4), Pulse(playButton, 1.06f, 0.5f));
        _nextLevelScenario = [Call(playButtonParticleSystem.Play), Pulse(playButton, 1.2f, 0.45f)];
        (regularProgressScenario, regularWithSecondaryProgressionScenario, eligibleEgtScenario) = ([Show(journey)], [Show(journey)], [Show(journey)]);
        (egtProgressScenario, joinEgtScenario) = ([Hide(journey)], [Hide(journey)]);
    }

    private void ShowProgress()
    {
        _areaText.SetLocalization(LobbyArea.Current.Name, LobbyArea.Current.Name);
        _areaNumberText.SetLocalization("AREA_NUMBER", "Area {0}", LobbyArea.CurrentNumber);
        if (_levelChest?.GetCurrentProgressRatio() is { } ratio)
            _showRatio(ratio.Current, ratio.Target);
    }
}
