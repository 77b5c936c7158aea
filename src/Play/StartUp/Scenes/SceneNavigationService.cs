/*
 * Switches scenes through the SceneSwitcher of the running host. The other two ways of loading end
 * in LoadSceneAsyncOp: LoadSceneAsync returns the Done task of that load, and LoadScene starts the
 * same task without waiting for it.
 */
using Modules.SceneManagement.Models;

namespace Modules.SceneManagement.Models
{
    /// <summary>The scenes by build index.</summary>
    public enum SceneMap
    {
        SplashScene = 0,
        LoadingScene = 1,
        ManagersScene = 2,

        /// <summary>The lobby and the levels.</summary>
        SampleScene = 3,
    }
}

namespace Modules.SceneManagement.Services
{
    public interface ISceneNavigationService
    {
        void LoadScene(SceneMap scene);
        Task LoadSceneAsync(SceneMap scene);

        /// <summary>The returned object can delay the moment at which the new scene appears.</summary>
        SceneLoad LoadSceneAsyncOp(SceneMap scene);
    }

    public sealed class SceneNavigationService : ISceneNavigationService
    {
        public void LoadScene(SceneMap scene) => LoadSceneAsync(scene).Forget();
        public Task LoadSceneAsync(SceneMap scene) => LoadSceneAsyncOp(scene).Done;
        /// <summary>
        /// The enum value itself is the build index, for example 3 for SampleScene, so the numbers
        /// in SceneMap must follow the build order.
        /// </summary>
        public SceneLoad LoadSceneAsyncOp(SceneMap scene) => GameHost.Current.Part<SceneSwitcher>().Load((int)scene);
    }

    [RootInstaller]
    public sealed class SceneNavigationServiceInstaller : IInstaller
    {
        public void InstallBindings(Container container) => container.Bind<SceneNavigationService>().AsInterfaces().Single();
    }
}
