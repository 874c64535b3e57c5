namespace KITRA.Data;

using KITRA.Network.Response;

static class ShopExtensions
{
    extension(Shop record)
    {
        public DateTime AgeUpdate
        {
            get => record.age_update.ToDateTime();
            set => record.age_update = value.ToDateText();
        }
    }
}
