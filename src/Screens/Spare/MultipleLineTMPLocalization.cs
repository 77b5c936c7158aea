namespace Nelvora.Game.Presentation.Localization;

/// <summary>Breaks a text that is read from right to left into lines of whole words.</summary>
public sealed class MultipleLineTMPLocalization(TMPLocalization text, int maxCharCount) : Component
{
    protected override void OnStart() => LocalizationUtil.CheckRtlTextAndSeparateLines(text.Text, maxCharCount);
}
