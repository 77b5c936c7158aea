using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Tooltip.Runtime;

namespace Nelvora.Features.WeeklyPass.Screens;

/// <summary>Shows an explanation when a part of the pass is tapped.</summary>
internal static class Bubble
{
    /// <summary>Shows the text below things in the upper half of the screen, and above all others.</summary>
    public static void Say(SceneObject thing, string key) =>
        CreateTextBubbleDisplayerWithLocalizedTextCommand.CreateDynamicBubbleDisplayer(
            LocalizationUtil.GetTranslation(key), thing, heightLimit: 2, widthLimit: 4)
            .Execute();
}
