using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Quillfen.Nelvora.PlayerUIPublicInfo;

namespace Nelvora.Game.Lobby.Icons;

/// <summary>Stands on a popup that announces new pictures: its button leads to where the player chooses one.</summary>
public sealed class AvatarSelectionPopupComponent : Component, IGenericPopupDataInitializable
{
    private IPlayerUIPublicInfoService _playerUIPublicInfoService = null!;
    private IIconData? _data;

    [Inject]
    public void Inject(IPlayerUIPublicInfoService playerUIPublicInfoService) => _playerUIPublicInfoService = playerUIPublicInfoService;

    public void Initialize(IIconData data) => _data = data;

    public void HandleData(object? data)
    {
        if (data is IIconData popup)
            Initialize(popup);
    }

    /// <summary>Runs before the other effects of this kind of announcement.</summary>
    public void OnChooseNowButtonDown()
    {
        if (_data != null)
            _playerUIPublicInfoService.OpenCredentialsPopup("new_avatars_choose_now", _data.Priority - 1);
    }
}
