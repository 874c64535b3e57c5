namespace KITRA.Network.Response;

/// <summary>The ways by which cards, items and collections can be got.</summary>
public class TargetAccess : ResponseBase
{
    public Target[]? target;

    public Target? GetTypeAndId(TaTargetType type, int id) =>
        target?.FirstOrDefault(x => x.target_type == (int)type && x.id == id && x.access.Length > 0);

    public class Target
    {
        public int target_type,
            id;
        public Access[] access = [];

        public bool IsHunt(int eventId) => access.Any(x => x.access_type == (int)TaAccessType.Hunt && x.id == eventId);

        public class Access
        {
            public int access_type,
                id,
                is_able;
        }
    }
}
