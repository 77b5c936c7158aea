using Quillfen.Nelvora.Common.Common.Service;

namespace Nelvora.Game.Analytics;

public interface IAppsFlyerAttributionProvider
{
    /// <summary>Null while it isn't known, or if the backend doesn't want it.</summary>
    AppsFlyerAttributionData? GetAttributionData();
}
