using Nelvora.Game.Presentation.Localization;

namespace Quillfen.Nelvora.Tooltip.Runtime;

/// <summary>Shows a bubble with the translation of a key.</summary>
public sealed class CreateTextBubbleDisplayerCommand(string localizationKey, SceneObject transform)
{
    public void Execute() =>
        new CreateTextBubbleDisplayerWithLocalizedTextCommand(LocalizationUtil.GetTranslation(localizationKey), transform).Execute();
}
