using Modules.UI.DynamicPopupModule.Scripts.Popup;

namespace Nelvora.Game.Presentation.Localization;

/// <summary>A place in a popup whose text comes with the popup's data, by the name of the place.</summary>
public sealed class DynamicTextComponent(string uiKey) : Component
{
    private TMPLocalization? _tmpLocalization;

    public DynamicTextComponentController? _dynamicTextComponentController;

    /// <summary>The object to hide if the data has no text for this place; by default the text's own object.</summary>
    public SceneObject? _dynamicTextComponentRoot;

    public string UiKey => uiKey;
    public bool AlwaysEnabled { get; init; } = true;

    public void SetLocalization(string? key, string? defaultText, params object[] dynamicParams) =>
        _tmpLocalization?.SetLocalization(key ?? "", defaultText ?? _tmpLocalization.Text.Value, dynamicParams);

    public void UpdateLocalization(DynamicLocalizationData? data)
    {
        EnableDynamicTextComponent(data != null || AlwaysEnabled);
        if (data != null)
            SetLocalization(data.Value, null, data.Parameters);
    }

    public void EnableDynamicTextComponent(bool isEnabled) => (_dynamicTextComponentRoot ?? SceneObject).Active = isEnabled;

    protected override void OnWake()
    {
        _tmpLocalization = SceneObject.Get<TMPLocalization>();
        _dynamicTextComponentController ??= SceneObject.GetInParents<DynamicTextComponentController>(includeInactive: true);
        _dynamicTextComponentController?.RegisterDynamicTMP(this);
    }

    protected override void OnDestroy() => _dynamicTextComponentController?.UnregisterDynamicTMP(this);
}

/// <summary>Hands the texts of a popup's data to their places.</summary>
public sealed class DynamicTextComponentController : Component, IGenericPopupDataInitializable
{
    private readonly List<DynamicTextComponent> _dynamicTextComponents = [];
    private IDynamicTextPopupData? _genericPopupData;

    public void RegisterDynamicTMP(DynamicTextComponent component)
    {
        if (!_dynamicTextComponents.Contains(component))
            _dynamicTextComponents.Add(component);
    }

    public void UnregisterDynamicTMP(DynamicTextComponent component) => _dynamicTextComponents.Remove(component);

    public void HandleData(object? data)
    {
        if (data is IDynamicTextPopupData { DynamicLocalizationList: not null })
            Initialize(data);
    }

    public void Initialize(object data)
    {
        _genericPopupData = (IDynamicTextPopupData)data;
        // Hiding a place may end it, and with it its entry.
        foreach (var component in _dynamicTextComponents.ToArray())
            component.UpdateLocalization(_genericPopupData.DynamicLocalizationList?.Find(entry => entry.Key == component.UiKey));
    }
}
