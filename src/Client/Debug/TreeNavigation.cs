/// <summary>A tree of labelled entries, built from paths, whose current node's children are on show.</summary>
public sealed class TreeNavigation
{
    public sealed class Node
    {
        public Node? Parent;
        public readonly List<Node> Children = [];
        public string Label = "";
        public string FullPath = "";

        /// <summary>The node's own part of the path; null for the root and for the entries that lead back.</summary>
        public string? RelPath;
        public Action? OnSelected;
        public bool IsLeaf;
    }

    private readonly Node _trunk = new();
    private readonly string _treeDelim;
    private readonly Action _onNavigateTree;

    public TreeNavigation(string pathDelimiter, Action onNavigateTree)
    {
        _treeDelim = pathDelimiter;
        _onNavigateTree = onNavigateTree;
        Current = _trunk;
    }

    public Node Current { get; private set; }

    public void GotoTrunk() => Goto(_trunk);

    /// <summary>Shares the inner nodes with earlier paths. The leaf is always a new one.</summary>
    public void AddTreeNode(string[] path, Action onSelected)
    {
        var parent = _trunk;
        foreach (var part in path[..^1])
        {
            if (parent.Children.Find(child => child.RelPath == part) is not { } inner)
            {
                inner = AddChild(parent, part, _treeDelim);
                inner.Label = $"[{inner.FullPath}]";
                inner.OnSelected = () => Goto(inner);
            }
            parent = inner;
        }
        var leaf = AddChild(parent, path[^1], "");
        leaf.Label = leaf.FullPath;
        leaf.OnSelected = onSelected;
        leaf.IsLeaf = true;
    }

    private Node AddChild(Node parent, string part, string suffix)
    {
        var node = new Node
        {
            Parent = parent,
            RelPath = part,
            FullPath = parent.FullPath + part + suffix,
        };
        node.Children.Add(
            new Node
            {
                Parent = node,
                Label = "<--",
                OnSelected = () => Goto(parent),
            }
        );
        parent.Children.Add(node);
        return node;
    }

    private void Goto(Node node)
    {
        Current = node;
        _onNavigateTree();
    }
}
