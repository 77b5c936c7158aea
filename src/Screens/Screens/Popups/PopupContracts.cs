using Newtonsoft.Json;

namespace Modules.UI.DynamicPopupModule.Scripts.Popup
{
    /// <summary>Stands on the root of a popup's template.</summary>
    public interface IPopupView
    {
        event Action? OnClosed;
        bool IsClosed { get; }

        /// <summary>Starts to close and doesn't wait.</summary>
        void Close();

        /// <summary>Completes when the popup has opened.</summary>
        Task ShowAsync();
        Task CloseAsync();
        void SetCanvasOrder(int sortingOrder);
    }

    /// <summary>Takes the data that the popup is shown with.</summary>
    public interface IPopupDataInitializable<in T>
    {
        void Initialize(T data);
    }

    /// <summary>Takes any popup's data, to pick from it what it knows.</summary>
    public interface IGenericPopupDataInitializable
    {
        void HandleData(object? data);
    }

    /// <summary>A text from outside, for the place in the popup that has its key. The value is a key of the text tables.</summary>
    public sealed class DynamicLocalizationData
    {
        [JsonProperty("keyName")] public string Key = "";
        [JsonProperty("localizationKey")] public string Value = "";
        [JsonProperty("localizationStringParameters")] public object[] Parameters = [];

        public DynamicLocalizationData() { }

        public DynamicLocalizationData(string key, string value, params object[] parameters) => (Key, Value, Parameters) = (key, value, parameters);
    }

    public interface IDynamicTextPopupData
    {
        List<DynamicLocalizationData>? DynamicLocalizationList { get; set; }
    }
}

namespace Modules.UI.DynamicPopupModule.Scripts.Service
{
    /// <summary>The place in the tree where popups are made.</summary>
    public interface IPopupsContainer
    {
        SceneObject Anchor { get; }
    }

    public interface IPopupSortingOrderAllocator
    {
        int GetSortingOrder();
        void OnPopupOpened();
        void OnPopupClosed();
    }
}
