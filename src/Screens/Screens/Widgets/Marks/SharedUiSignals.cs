namespace Quillfen.Nelvora.UI.Runtime.Signals
{
    /// <summary>Asks the lobby to glide to its main page.</summary>
    public sealed class OpenLobbyScreenSignal : Signal;
}

namespace Quillfen.Nelvora.Common
{
    /// <summary>A won level has brought the player one further.</summary>
    public sealed class ProgressIncreasedSignal : Signal;
}

namespace Quillfen.Nelvora.UI.Runtime
{
    /// <summary>A counter of coins that can be tapped.</summary>
    public abstract class BaseCoinVisualizer : Component
    {
        public abstract void Activate();
        public abstract void Deactivate();

        public sealed class CoinVisualizerClickedSignal : Signal;
    }
}
