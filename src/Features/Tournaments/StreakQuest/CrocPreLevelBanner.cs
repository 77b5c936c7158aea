/*
 * Offers a tournament in a banner that stays hidden until Show or Initialize hands over its event
 * id. A tap on the button sends the enrolment and an analytics signal with that id, then hides the
 * banner.
 */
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
        var banner = Panel(
            PopupWidth, 284, Icon("stalk", 200).Left(40),
            Label("Climb the stalk with this level!", LargeInk, 430, align: -1, lines: 2).Left(262),
            Button("Join", OnJoinClicked, Blue, 242, 146).Right(34))
            .At(0, 0);
        Group(PopupWidth, 284, banner.Off()).With(this);
        _showBannerScenario = [Pop(banner)];
        _hideBannerScenario = [Fade(banner, 0), Hide(banner)];
    }

    /// <summary>
    /// Uses just the event id, so the player's standing has no effect on the banner.
    /// </summary>
    public override void Show(PreLevelProviderData tournament, ITournamentStanding standing) => Initialize(tournament.EventId);

    public void Initialize(string eventId)
    {
        // Stored before the banner appears, because OnJoinClicked reads it for both signals.
        _eventId = eventId;
        _showBannerScenario.ExecuteSafe();
    }

    public void OnJoinClicked()
    {
        SignalBus.Get<TournamentPopupSentEnroll>().Invoke(_eventId, "preLevelJoinedClicked");
        SignalBus.Get<TournamentAnalyticTriggerSignal>().Invoke(new(_eventId, TournamentAnalyticTriggerType.PreLevelBannerClicked, "pre_level_join"));
        // Doesn't wait for an answer to the enrolment: the banner fades as soon as both signals
        // are sent.
        _hideBannerScenario.ExecuteSafe();
    }
}
