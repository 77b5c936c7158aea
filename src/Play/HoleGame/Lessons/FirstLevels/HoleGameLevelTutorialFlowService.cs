using Nelvora.Game.Lobby.Tutorials;
using Quillfen.Nelvora.Tutorial;

namespace Modules.HoleGame.Runtime.Tutorials;

/// <summary>The player's progress alone decides over the lessons of the first levels; the first bonus level's is remembered.</summary>
public sealed class HoleGameLevelTutorialFlowService(TutorialsDataModel tutorialsDataModel) : TutorialFlowService
{
    public override bool IsSupportedInOfflineMode => true;

    public override bool IsTutorialActive(string tutorialId) =>
        tutorialId != HoleGameTutorialConst.BonusLevelTimerTutorialId || !tutorialsDataModel.IsSeenFtue(tutorialId);

    public override void SaveTutorialAsShown(string tutorialId)
    {
        if (tutorialId == HoleGameTutorialConst.BonusLevelTimerTutorialId)
            tutorialsDataModel.SetFtueState(tutorialId, true);
    }

    public override string[]? GetTutorialIdList() => null;
}
