using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Modules.UI.DynamicPopupModule.Scripts.Service;

/// <summary>Shows popups that are given as an asset and a data record.</summary>
public interface IPopupService
{
    void AssignPopupsContainer(IPopupsContainer popupsContainer);

    /// <summary>Returns the popup once it has opened, or null if it couldn't be shown. The popup is released when it closes.</summary>
    Task<IPopupView?> ShowAsync<T>(IAsset asset, T data, CancellationToken token = default);
    SceneObject PopupsContainer { get; }
}
