/*
 * Reports the intro popup through ReportShown, with the island's parameters and the minutes left,
 * and the tutorial through ReportStep, with just event id, name and step. Callers invoke these
 * directly, without a signal.
 */
using Quillfen.Nelvora.VanityIsland.Runtime;

namespace Modules.VanityIsland;

public partial class VanityIslandAnalyticsService
{
    public void SendIntroPopupOpened(VanityIslandViewData viewData) => ReportShown("vanity_intro_popup_opened", viewData);
    public void SendIntroPopupClicked(VanityIslandViewData viewData) => ReportShown("vanity_intro_popup_clicked", viewData);
    public void SendVanityTutorialStep(string eventId, string stepName, int stepId) => ReportStep("vanity_tutorial_step", eventId, stepName, stepId);
    public void SendVanityTutorialCompleted(string eventId, string stepName, int stepId) =>
        ReportStep("vanity_tutorial_completed", eventId, stepName, stepId);
}
