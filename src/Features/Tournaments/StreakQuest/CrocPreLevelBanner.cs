using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Views;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Tournament.Runtime;

/// <summary>Below the popup before a level: this win could be the first step.</summary>
public sealed class CrocPreLevelBanner : TournamentPreLevelView
{
    private readonly ScenarioBase _showBannerScenario, _hideBannerScenario;
    private string _eventId = "";

    [Template("QuestPreLevel")]
    public CrocPreLevelBanner()
    {
        var banner = Card(
            Sky, 900, 200, Icon("stalk", 170).Left(30),
            Label("Climb the stalk with this level!", LargeInk, 400, align: -1, lines: 2).Left(216),
            Button("Join", OnJoinClicked, Blue, 230, 120).Right(26))
            .At(0, 0);
        Group(900, 200, banner.Off()).With(this);
        _showBannerScenario = [Pop(banner)];
        _hideBannerScenario = [Fade(banner, 0), Hide(banner)];
    }

    public override void Show(PreLevelProviderData tournament, ITournamentStanding standing) => Initialize(tournament.EventId);

    public void Initialize(string eventId)
    {
        _eventId = eventId;
        _showBannerScenario.ExecuteSafe();
    }

    public void OnJoinClicked()
    {
        SignalBus.Get<TournamentPopupSentEnroll>().Invoke(_eventId, "preLevelJoinedClicked");
        SignalBus.Get<TournamentAnalyticTriggerSignal>().Invoke(new(_eventId, TournamentAnalyticTriggerType.PreLevelBannerClicked, "pre_level_join"));
        _hideBannerScenario.ExecuteSafe();
    }
}
