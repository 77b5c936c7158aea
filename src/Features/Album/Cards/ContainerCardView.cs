/*
 * Shows one card as a reward container. The constructor puts an inner card view in place,
 * injection supplies the running album, and Initialize looks the card up there by its id and
 * starts to fill the view without waiting for the end.
 */
using Modules.CardsLiveOp.Runtime.Service;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Rewards.Runtime.Modules.Rewards.Runtime.View;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.CardsLiveOp.Runtime.View;

/// <summary>A card among other rewards.</summary>
public sealed class ContainerCardView : BaseContainerView
{
    private readonly CardView cardView = new();
    private CardsActiveEvent _cardsActiveEvent = null!;

    [Template(RewardViewsRegistry.Containers + "card")]
    public ContainerCardView() => Group(Size, Size, cardView.Resize(Size).At(0, 0)).With(this);

    [Inject]
    public void Inject(CardsActiveEvent cardsActiveEvent) => _cardsActiveEvent = cardsActiveEvent;

    /// <param name="data">The card's id.</param>
    public override void Initialize(object? data)
    {
        // Data that isn't a string is looked up as null. If no card is found, the view stays
        // unfilled.
        if (_cardsActiveEvent.GetCardViewDataById(data as string) is ({ } card, var color))
            cardView.Initialize(card, color, showDuplicatesBadge: false, showMissingCardFrame: false, isClickable: false).Forget();
    }

    protected override void OnDestroy() => cardView.DeInitialize();
}
