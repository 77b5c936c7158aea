using Modules.LiveEvent.Scripts;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common.Common.Service;
using UI;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.Credentials.Players;

/// <summary>The background of a player's picture.</summary>
public sealed record AvatarIconSo(Look spriteBackground);

/// <summary>The backgrounds, one picture after the other.</summary>
public sealed record AvatarIconsContainerSo(params AvatarIconSo[] iconSos)
{
    public static AvatarIconsContainerSo Default { get; } = new([new(Sky), new(Gold), new(Cream)]);

    public AvatarIconSo GetIconSo(int id) => iconSos[id % iconSos.Length];
}

/// <summary>A player's picture, with the frame that was earned.</summary>
public sealed class AvatarDisplayer : Component
{
    /// <summary>Pictures in rows are no larger.</summary>
    private const float RowSize = 130;

    private readonly AsyncImage iconImage;
    private readonly SceneObject _plain, frameImage, premiumPassFrameImage;
    private IPlayerIconService _icons = null!;
    private (int, string?)? _shown;

    /// <param name="size">The size without a frame, which is larger.</param>
    /// <param name="avatarIconSo">Behind the picture.</param>
    /// <param name="frame">Set if the place, such as a podium, gives a frame to everybody who hasn't earned one.</param>
    public AvatarDisplayer(float size, AvatarIconSo? avatarIconSo = null, Look? frame = null)
    {
        var picture = Group(size * 0.78f, size * 0.78f);
        picture.Add(new Image { KeepsAspect = true });
        iconImage = picture.Add(new AsyncImage());
        // In rows, it must not be more conspicuous than the player's own.
        var framed = size * (size <= RowSize ? 1.04f : 1.16f);
        Group(size, size,
            _plain = (frame is { } ofPlace
                ? FaceFrame(ofPlace, framed)
                : Card((avatarIconSo ?? AvatarIconsContainerSo.Default.GetIconSo(0)).spriteBackground, size, size)).At(0, 0),
            frameImage = FaceFrame(Orange, framed).At(0, 0),
            premiumPassFrameImage = FaceFrame(Pink, framed).Add(Icon("crown", size * 0.42f).Top(-size * 0.26f).SceneObject).At(0, 0),
            picture.At(0, 0))
            .With(this);
        ShowFrame(PlayerFrames.None);
    }

    [Inject]
    public void Receive(IPlayerIconService icons)
    {
        _icons = icons;
        _shown = null;
    }

    /// <summary>A picture that doesn't ship with the game gives way to one that does, always the same.</summary>
    public void Initialize(int iconId, string? socialAvatarUrl, int frameIndex) =>
        Show(CredentialsUtils.IsItDefaultIcon(iconId) ? iconId : CredentialsUtils.ReplaceIconIdWithDefault(iconId), socialAvatarUrl, frameIndex);

    /// <summary>A picture that doesn't ship with the game gives way to the first one.</summary>
    public void Initialize(int iconId, int frameIndex, string? socialAvatarUrl) =>
        Show(CredentialsUtils.IsItDefaultIcon(iconId) ? iconId : 0, socialAvatarUrl, frameIndex);

    public void SetIconImage(int iconId, string? socialAvatarUrl)
    {
        this.Served();
        // Loading the same picture again would hide it for a moment.
        if (_shown == (iconId, socialAvatarUrl) && iconImage.SceneObject.Get<Image>()!.Sprite != null)
            return;
        _shown = (iconId, socialAvatarUrl);
        iconImage.Load(_icons.GetSocialAvatarOrIconAvatar(socialAvatarUrl, iconId));
    }

    private void Show(int iconId, string? socialAvatarUrl, int frameIndex)
    {
        SetIconImage(iconId, socialAvatarUrl);
        ShowFrame(frameIndex);
    }

    private void ShowFrame(int index)
    {
        frameImage.Active = index == PlayerFrames.Golden;
        premiumPassFrameImage.Active = index == PlayerFrames.Premium;
        _plain.Active = !frameImage.Active && !premiumPassFrameImage.Active;
    }
}
