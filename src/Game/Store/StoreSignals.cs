using Nelvora.Core.Signals;

namespace Nelvora.Game.Store;

public sealed class OpenStoreSignal : Signal;
public sealed class CloseStoreSignal : Signal;
public sealed class IAPCompletedPopupOpenedSignal : Signal;
