using Quillfen.ScenarioEditor;

namespace UI.LayoutUtilities;

/// <summary>Leads to a page and shows whether it is the one in sight.</summary>
public sealed class NavigationButton(Button _button, ScenarioBase? _scenarioOn = null, ScenarioBase? _scenarioOff = null) : Component
{
    public void Activate() => _scenarioOn.ExecuteSafe();
    public void Deactivate() => _scenarioOff.ExecuteSafe();
    public void AddButtonAction(Action action) => _button.Clicked += action;
}
