using Modules.Gift.Scripts;

namespace Quillfen.Nelvora.States;

public sealed class GiftedPacksState(ILogger logger) : WholeModelsState(logger, "giftedPacks", typeof(GiftedPacksModel));
