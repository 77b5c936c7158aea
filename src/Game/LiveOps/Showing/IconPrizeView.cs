using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Lobby.Icons;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LiveOps;

/// <summary>Tells at a glance what an event pays: the next prize, on a small golden plate at the corner of its icon.</summary>
public sealed class IconPrizeView : Component, IIconViewComponent
{
    private const float PlateSize = 92, PictureSize = 74;

    private readonly RewardsHolderView _picture = new() { PictureSize = PictureSize, EnableTooltipButton = false, _hideInfoIcon = true };
    private BindableProperty<GenericRewardsData?>? _prize;

    /// <param name="isOnTheLeft">Of the lobby: the plate lies on the side where there is room.</param>
    public IconPrizeView(bool isOnTheLeft = false) => Card(Gold, PlateSize, PlateSize, _picture.At(0, 0)).At(isOnTheLeft ? 82 : -82, -16).Off().With(this);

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
