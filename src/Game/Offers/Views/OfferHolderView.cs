namespace Quillfen.Nelvora.Promotions.Runtime;

/// <summary>One of the places of a popup that always shows the same number of offers.</summary>
public sealed class OfferHolderView : Component
{
    public int HolderIndex { get; private set; }

    public void Initialize(int index, PromotionOfferView offerView)
    {
        HolderIndex = index;
        Attach(offerView);
    }

    /// <summary>The offer takes the place as its own.</summary>
    public void Attach(PromotionOfferView offerView)
    {
        SceneObject.Add(offerView.SceneObject);
        offerView.Transform.LocalPosition = default;
    }
}
