using Nelvora.Engine;
using Nelvora.Engine.Devices;

namespace UI.SafeArea
{
    public interface ISafeAreaProvider
    {
        /// <summary>The part of the screen that no notch covers, in pixels from the lower left corner.</summary>
        Rect SafeArea { get; }
    }

    public sealed class SafeAreaProvider : ISafeAreaProvider
    {
        public Rect SafeArea => GameHost.Current.Part<DeviceServices>().SafeArea;
    }
}

namespace UI.SafeArea.Installers
{
    [RootInstaller]
    public sealed class SafeAreaInstaller : IInstaller
    {
        public void InstallBindings(Container container) => container.Bind<SafeAreaProvider>().As<ISafeAreaProvider>().Single();
    }
}
