// Which record of an answer feeds which store.

namespace KITRA.Network.Response
{
    using KITRA.Data;

    public partial class Item { partial void Store() => ItemDataManager.Set(this); }
    public partial class CharaCard { partial void Store() => CardDataManager.SetCard(this); }
    public partial class MemoryCard { partial void Store() => CardDataManager.SetMemory(this); }
    public partial class Fragment { partial void Store() => CardDataManager.SetFragment(this); }
    public partial class Team { partial void Store() => TeamDataManager.SetTeam(this); }
    public partial class Character { partial void Store() => CharacterManager.Set(this); }
    public partial class Collection { partial void Store() => DressupCollectionManager.SetData(this); }
    public partial class CollectionSet { partial void Store() => DressupSetManager.SetData(this); }
    public partial class Job { partial void Store() => JobDataManager.Set(this); }
    public partial class JobResult { partial void Store() => JobDataManager.SetResult(this); }
    public partial class Movie { partial void Store() => MovieDataManager.Set(this); }
    public partial class Chat { partial void Store() => ChatDataManager.Set(this); }
    public partial class Phone { partial void Store() => PhoneDataManager.Set(this); }
}

namespace KITRA.Network.Api
{
    using KITRA.Data;

    public partial class ApiResponseBase
    {
        public partial class CallCollection { partial void Store() => CallCollectionManager.Set(this); }
    }
}
