using static Init;

namespace Brightoak;

/// <summary>The scenes that "back" returns to.</summary>
internal sealed class SceneStack(Init init) : InitPart(init)
{
    private readonly Stack<string> _sceneStack = new();

    /// <summary>The current scene's path, or "" if the stack is empty.</summary>
    public string PeekSceneStack() => _sceneStack.TryPeek(out var path) ? path : "";

    public string GetSceneStackString() => DescribeSceneStack(",");

    public void PushSceneStack(string scenePath)
    {
        if (_sceneStack.TryPeek(out var top) && top == scenePath)
            return;
        _sceneStack.Push(scenePath);
        Log.SceneStack.Log(DescribeSceneStack(", "));
    }

    public void PopSceneStack()
    {
        if (_sceneStack.TryPop(out _))
            Log.SceneStack.Log(DescribeSceneStack(", "));
    }

    /// <summary>Goes back to the previous scene. If there is none, restarts the game.</summary>
    public void PopSceneStackAndLoad()
    {
        if (_sceneStack.Count < 2)
        {
            Log.SceneStack.Warning("Scene stack is empty, was the scene stack popped one too many times?. Restarting game");
            _sceneStack.Clear();
            RestartGame(true);
            return;
        }
        PopSceneStack();
        _init.LoadScene(_sceneStack.Peek(), false);
    }

    private string DescribeSceneStack(string separator) => $"The scene stack is now: {string.Join(separator, _sceneStack)}";
}
