using Modules.Gift.Scripts;

namespace Quillfen.Nelvora.States;

public sealed class GiftedPacksState(ILogger logger) : WholeModelsState(logger, Name, typeof(GiftedPacksModel))
{
    public const string Name = "giftedPacks";
}
