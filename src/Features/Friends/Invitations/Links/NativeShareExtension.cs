using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Game.Notices;
using Quillfen.Nelvora.AssetManagement.Data;

namespace Modules.InviteFriends;

/// <summary>Other devices ask which app should get the link. A desktop only has the clipboard.</summary>
public sealed class NativeShareExtension(IPopupService popups)
{
    public const string InvitationKey = "qv_invite_friends_sharing_prefix_text";

    /// <summary>Only used if no text has that key, so players never see the old name.</summary>
    public const string UsualInvitation = "Join me playing Sinkora!";

    public void ShareWithNative(string url, string title) =>
        popups.ShowAsync(new AddressableAsset(LinkPopup.Address), new LinkPopupData(url, title, "Copy it and send it to a friend.")).Forget();
}
