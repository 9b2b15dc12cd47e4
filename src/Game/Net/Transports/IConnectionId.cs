namespace Network;

/// <summary>Tells the connections of one server transport apart, by equality.</summary>
public interface IConnectionId;
