namespace Nelvora.Game.Lives;

/// <summary>A way to get a life without coins. It is below the button that sells a full set.</summary>
public interface ILifeOffer : IPart
{
    /// <summary>Shows itself if there is something to offer now.</summary>
    void Activate();
    void Deactivate();
}

public interface ILifeOfferFactory
{
    /// <param name="gained">The player has got a life.</param>
    ILifeOffer Create(Action gained);
}
