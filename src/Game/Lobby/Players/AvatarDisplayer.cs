/*
 * Builds a player's picture from layers: two frames, a background and the image itself. Both
 * Initialize overloads settle on an icon id and pass it to Show, which loads the image and then
 * switches the frames. They differ in the order of their last two arguments and in what replaces
 * an icon that isn't a default one, so the order chosen can change the picture. Receive has to
 * come before Initialize, because the service is asked only at the moment an image is loaded.
 */
using Modules.LiveEvent.Scripts;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.Common.Common.Service;
using UI;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Lobby.Players;

/// <summary>What lies behind a player's picture.</summary>
public sealed record AvatarIconSo(Look spriteBackground);

/// <summary>The backgrounds, one picture after the other.</summary>
public sealed record AvatarIconsContainerSo(params AvatarIconSo[] iconSos)
{
    public static AvatarIconsContainerSo Default { get; } = new([new(Sky), new(Gold), new(Cream)]);

    /// <summary>
    /// Ids beyond the last background start again at the first: with three of them, id 4 gives 4 %
    /// 3 = 1, the gold one. Needs an id of at least 0 and at least one background.
    /// </summary>
    public AvatarIconSo GetIconSo(int id) => iconSos[id % iconSos.Length];
}

/// <summary>A player's picture, with the frame that was earned.</summary>
public sealed class AvatarDisplayer : Component
{
    private readonly AsyncImage iconImage;
    private readonly SceneObject frameImage, premiumPassFrameImage;
    private IPlayerIconService? _icons;

    public AvatarDisplayer(float size, AvatarIconSo? avatarIconSo = null)
    {
        var picture = Group(size * 0.78f, size * 0.78f);
        picture.Add(new Image { KeepsAspect = true });
        iconImage = picture.Add(new AsyncImage());
        // The frames are larger than the background, so they stand out around it: for a size of
        // 190 the first is 228 wide, which leaves a rim of 19 on each side.
        Group(size, size,
            frameImage = Card(Orange, size * 1.2f, size * 1.2f).At(0, 0),
            premiumPassFrameImage = Card(Orange, size * 1.24f, size * 1.24f, Icon("crown", size * 0.42f).Top(-size * 0.24f)).At(0, 0),
            Card((avatarIconSo ?? AvatarIconsContainerSo.Default.GetIconSo(0)).spriteBackground, size, size).At(0, 0),
            picture.At(0, 0))
            .With(this);
        ShowFrame(PlayerFrames.None);
    }

    [Inject]
    public void Receive(IPlayerIconService? icons = null) => _icons = icons;

    /// <summary>A picture that doesn't ship with the game gives way to one that does, always the same.</summary>
    public void Initialize(int iconId, string? socialAvatarUrl, int frameIndex) =>
        Show(CredentialsUtils.IsItDefaultIcon(iconId) ? iconId : CredentialsUtils.ReplaceIconIdWithDefault(iconId), socialAvatarUrl, frameIndex);

    /// <summary>A picture that doesn't ship with the game gives way to the first one.</summary>
    public void Initialize(int iconId, int frameIndex, string? socialAvatarUrl) =>
        Show(CredentialsUtils.IsItDefaultIcon(iconId) ? iconId : 0, socialAvatarUrl, frameIndex);

    /// <summary>
    /// Without a service, or if it returns null, the picture comes from the game's own resources by
    /// its id.
    /// </summary>
    public void SetIconImage(int iconId, string? socialAvatarUrl) =>
        iconImage.Load(_icons?.GetSocialAvatarOrIconAvatar(socialAvatarUrl, iconId) ?? new ResourceAsset($"Avatars/{iconId}"));

    private void Show(int iconId, string? socialAvatarUrl, int frameIndex)
    {
        SetIconImage(iconId, socialAvatarUrl);
        ShowFrame(frameIndex);
    }

    private void ShowFrame(int index) => (frameImage.Active, premiumPassFrameImage.Active) = (index == PlayerFrames.Golden, index == PlayerFrames.Premium);
}
