// Which record of an answer feeds which store.

namespace KITRA.Network.Response;

using KITRA.Data;

public partial class Item { partial void Store() => ItemDataManager.Set(this); }
