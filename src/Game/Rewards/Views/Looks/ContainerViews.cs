using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.Rewards.Runtime.Modules.Rewards.Runtime.View;

/// <summary>A reward that its own feature draws.</summary>
public abstract class BaseContainerView : RewardView
{
    /// <param name="data">The feature's own identifier, such as a card's name.</param>
    public abstract void Initialize(object? data);
}

/// <summary>An unknown card, seen from behind.</summary>
public sealed class HiddenCardView : BaseContainerView
{
    public HiddenCardView() => Group(Size, Size, Icon("cards", Size)).With(this);

    public override void Initialize(object? data) { }
}
