using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Lobby.Icons;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LiveOps;

/// <summary>Tells at a glance what an event pays: the next prize, at the lower corner of its icon.</summary>
public sealed class IconPrizeView : Component, IIconViewComponent
{
    private const float PictureSize = 92;

    private readonly RewardsHolderView _picture = new() { PictureSize = PictureSize, EnableTooltipButton = false, _hideInfoIcon = true };
    private BindableProperty<GenericRewardsData?>? _prize;

    /// <param name="isOnTheLeft">Of the lobby: it lies on the side where there is room.</param>
    public IconPrizeView(bool isOnTheLeft = false) => Group(PictureSize, PictureSize, _picture.At(0, 0)).At(isOnTheLeft ? 76 : -76, 6).Off().With(this);

    public void Initialize(IIconData data)
    {
        Unbind();
        if (data is not EventIconData { Prize: { } prize })
            return;
        _prize = prize;
        prize.ValueChanged += Show;
        Show(prize.Value);
    }

    protected override void OnDestroy() => Unbind();

    public void Show(GenericRewardsData? prize)
    {
        SceneObject.Active = prize is { Rewards.Count: > 0 };
        if (SceneObject.Active)
            _picture.SetRewards(new([prize!.Rewards[0]]), default);
    }

    private void Unbind()
    {
        if (_prize != null)
            _prize.ValueChanged -= Show;
        _prize = null;
    }
}
