using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>A banner that says what happened, and goes by itself.</summary>
public sealed class AreYouSureStripComponentView(LocalizedText _stripText, ScenarioBase _scenario) : Component
{
    public Task ShowStrip(AreYouSureStripComponentData data)
    {
        _stripText.SetLocalization(data.StripLocalizationKey, data.StripDefaultText);
        return _scenario.ExecuteCommandsSafe();
    }
}
