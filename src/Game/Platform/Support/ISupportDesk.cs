namespace Brightoak.Platform;

/// <summary>A support desk with its own screens.</summary>
public interface ISupportDesk
{
    readonly record struct Request(string Id, int CommentCount);

    bool IsInitialized { get; }

    /// <summary>Replaces the hidden fields that go with new requests.</summary>
    void SetCustomFields(IReadOnlyDictionary<long, string> fields);
    void AddCustomField(long id, string value);
    void OpenHelpCenter();
    void OpenCreateRequest(string tags);
    void OpenRequestList();

    /// <summary>Calls back with the player's requests, or with null on an error.</summary>
    void GetAllRequests(Action<IReadOnlyList<Request>?> callback);

    /// <summary>How many of a request's comments the player has seen; null for a request never opened on this device.</summary>
    int? GetSeenCommentCount(string requestId);
}
