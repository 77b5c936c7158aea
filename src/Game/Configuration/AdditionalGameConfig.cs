using Newtonsoft.Json.Linq;

namespace Modules.ContentBlocks.Signals
{
    public sealed class AdditionalConfigReceivedSignal : Signal;
}

namespace Quillfen.Nelvora.Configuration
{
    /// <summary>The part of the configuration that the backend sends after connecting: the prizes of the content packs.</summary>
    public sealed record AdditionalGameConfig(List<ContentPackRewards>? ContentPacksRewards);

    /// <summary>The rewards are in the form that all rewards have.</summary>
    public sealed record ContentPackRewards(int Index, string Name, JToken? Rewards);

    public interface IAdditionalConfigurationResolver
    {
        AdditionalGameConfig? AdditionalGameConfig { get; }
    }
}
