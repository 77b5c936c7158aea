using Modules.NelvoMaster.Scripts.Data;
using Modules.NelvoMaster.Scripts.Service;
using Nelvora.Features.Masters.Screens;
using Nelvora.Game.Masters;
using Nelvora.Game.Screens;

namespace Nelvora.Features.Masters.Journeys;

/// <summary>Tells players on their way that the masters wait at its end. It comes only while the masters' event runs.</summary>
public sealed class ShowNelvoMasterIntroductionIfAvailableCommand(NelvoMasterService journeys, IPlayerProgress player)
{
    private static NelvoMasterIntroductionConfigDataModel Rules => NelvoMasterIntroductionConfigData.Instance.model;

    private int LevelToEnter => NelvoMasterService.GetTotalLevelCountOfBlocks(journeys.GetAllBlocks());

    public bool IsAvailable(DisplayType moment) =>
        Rules.enabled && player.GetProgress >= Rules.firstLevelToShow && (Rules.maxLevelToShow == 0 || player.GetProgress < Rules.maxLevelToShow)
        && journeys.Repository.Model.nelvoMasterJoinState != NelvoMasterJoinState.Joined && !journeys.IsNelvoMasterExpired()
        && player.GetProgress < LevelToEnter && !NelvoMasterIntroductionPopupData.IsInCooldown(journeys.Repository.Model.lastJourneyId, moment);

    /// <param name="moment">The moment at which it is called.</param>
    /// <param name="done">Called once: now, or when the popup is closed.</param>
    public void Execute(DisplayType moment, Action done)
    {
        if (IsAvailable(moment) && UIContainer.Instance?.screenManager is { } screens)
        {
            NelvoMasterIntroductionPopupData.SetPopupShownCount(moment);
            screens.OpenScreen(
                NelvoMasterIntroductionPopup.ScreenName,
                new NelvoMasterIntroductionScreenArguments(moment, Rules.variant, LevelToEnter, done));
            return;
        }
        if (moment == DisplayType.SessionStart)
            NelvoMasterIntroductionPopupData.AttemptToShowPopupOnSessionStartCount();
        done();
    }
}
