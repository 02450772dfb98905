namespace Velmor.Engine.Scenes;

/// <summary>Loads scenes by name (case ignored). A load call returns first; the scene changes after the frame.</summary>
public static class SceneManager
{
    private sealed record Recipe(string Name, Action<Scene> Build, Func<IProgress<float>, Task>? Prepare);

    private static readonly Dictionary<string, Recipe> s_recipes = new(StringComparer.OrdinalIgnoreCase);
    private static readonly List<SceneLoad> s_loads = [];
    private static readonly List<Scene> s_scenes = [];
    private static Scene s_kept = NewKept();

    /// <summary>Raised when all components of a new scene are created and shown, before any is started.</summary>
    public static event Action<Scene, bool>? Loaded;

    /// <summary>The scene of the last single load.</summary>
    public static Scene? Current => s_scenes.Count > 0 ? s_scenes[0] : null;

    /// <summary>All trees that live, those of kept nodes included.</summary>
    public static IEnumerable<Node> Roots => s_scenes.Select(s => s.Root).Prepend(s_kept.Root);

    /// <param name="name">Name to load the scene by.</param>
    /// <param name="build">Fills the scene's tree.</param>
    /// <param name="prepare">Slow work (models, pictures) that a load with progress does beforehand; build must do without it, too.</param>
    public static void Register(string name, Action<Scene> build, Func<IProgress<float>, Task>? prepare = null)
        => s_recipes[name] = new Recipe(name, build, prepare);

    public static IEnumerable<string> Names => s_recipes.Keys;

    public static bool IsRegistered(string name) => s_recipes.ContainsKey(name);

    public static SceneLoad Load(string name) => Request(name, onTop: false, prepare: false);

    public static SceneLoad LoadAsync(string name, bool onTop = false) => Request(name, onTop, prepare: true);

    /// <summary>Removes a scene that was loaded on top, after the frame.</summary>
    public static void Unload(string name)
    {
        if (s_scenes.Skip(1).LastOrDefault(s => IsNamed(s, name)) is { } scene)
            scene.Root.Destroy();
    }

    /// <summary>Lets a node survive scene changes.</summary>
    public static void Keep(Node node) => s_kept.Root.AddChild(node);

    public static Node? Find(string name) => ActiveNodes().FirstOrDefault(n => n.Name == name);

    public static IEnumerable<Node> FindByTag(string tag) => ActiveNodes().Where(n => n.Tag == tag);

    public static T? FindComponent<T>() where T : class => ActiveNodes().Select(n => n.Get<T>()).FirstOrDefault(c => c is not null);

    /// <summary>True between a scene's loading and its first frame: nothing of it has started, so it is no sight yet.</summary>
    internal static bool AwaitsFirstFrame { get; private set; }

    /// <summary>True while another thread still works on a scene that is to come.</summary>
    public static bool IsPreparing => s_loads.Exists(static load => !load.IsPrepared);

    internal static void Step()
    {
        AwaitsFirstFrame = false;
        s_scenes.RemoveAll(static s => !s.Root.Exists());
        for (var i = 0; i < s_loads.Count; i++)
        {
            var load = s_loads[i];
            if (!load.IsPrepared || !load.MayAppear)
                continue;
            s_loads.RemoveAt(i--);
            Change(load);
        }
    }

    internal static void Reset()
    {
        foreach (var root in Roots.ToArray())
            Lifecycle.Remove(root);
        s_scenes.Clear();
        s_loads.Clear();
        s_kept = NewKept();
        Loaded = null;
    }

    private static SceneLoad Request(string name, bool onTop, bool prepare)
    {
        if (!s_recipes.TryGetValue(name, out var recipe))
            throw new ArgumentException($"There is no scene \"{name}\"", nameof(name));
        var load = new SceneLoad(recipe.Name, onTop);
        s_loads.Add(load);
        if (prepare && recipe.Prepare is { } work)
            _ = Prepare(load, work);
        else
            load.IsPrepared = true;
        return load;
    }

    private static async Task Prepare(SceneLoad load, Func<IProgress<float>, Task> work)
    {
        try
        {
            await work(new LoadProgress(load));
        }
        catch (Exception e)
        {
            // The scene can be built without its preparation, only later.
            Log.Error(e, $"preparing scene {load.Name}");
        }
        load.IsPrepared = true;
    }

    private static void Change(SceneLoad load)
    {
        if (!load.OnTop)
        {
            foreach (var old in s_scenes.AsEnumerable().Reverse().ToArray())
            {
                Lifecycle.Remove(old.Root);
                old.IsAlive = false;
            }
            s_scenes.Clear();
            Time.Scale = 1;
            Time.SceneLoaded();
        }
        var scene = new Scene(load.Name);
        s_scenes.Add(scene);
        AwaitsFirstFrame = true;
        try
        {
            s_recipes[load.Name].Build(scene);
        }
        catch (Exception e)
        {
            Log.Error(e, $"building scene {load.Name}");
            load.Fail(e);
        }
        scene.IsAlive = true;
        Lifecycle.ActivityChanged(scene.Root);
        Lifecycle.RemoveDoomed();
        foreach (var handler in Loaded?.GetInvocationList() ?? [])
        {
            try
            {
                ((Action<Scene, bool>)handler)(scene, load.OnTop);
            }
            catch (Exception e)
            {
                Log.Error(e, $"scene {load.Name} loaded");
            }
        }
        load.Finish(scene);
    }

    private static IEnumerable<Node> ActiveNodes() => Roots.SelectMany(r => r.SelfAndDescendants(includeHidden: false));

    private static bool IsNamed(Scene scene, string name) => string.Equals(scene.Name, name, StringComparison.OrdinalIgnoreCase);

    private static Scene NewKept()
    {
        var scene = new Scene("Kept") { IsAlive = true };
        scene.Root.ActiveInTree = true;
        return scene;
    }

    private sealed class LoadProgress(SceneLoad load) : IProgress<float>
    {
        public void Report(float value) => load.Progress = Math.Clamp(value, load.Progress, 1);
    }
}
