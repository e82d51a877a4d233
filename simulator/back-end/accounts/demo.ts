// Who can sign in, all with the same password; the first is the driver whom the start page names.

export const PASSWORD = 'demo1234';

export const DEMO_ACCOUNTS = [
  {
    phone: '0161000001',
    fr: 'Koffi, conducteur de moto, compte validé',
    en: 'Koffi rides a motorcycle, all accepted',
  },
  {
    phone: '0161000002',
    fr: 'Afi, nouvelle inscrite, rien de rempli',
    en: 'Afi has just signed up and filled in nothing',
  },
  {
    phone: '0161000003',
    fr: 'Rodrigue, photo de pièce d’identité rejetée',
    en: 'Rodrigue’s identity card has been refused',
  },
  {
    phone: '0161000004',
    fr: 'Gisèle, propriétaire de véhicules à louer',
    en: 'Gisèle owns vehicles for rent',
  },
  {
    phone: '0161000005',
    fr: 'Sènan, conducteur de voiture VIP, abonné',
    en: 'Sènan drives a VIP car, with a subscription',
  },
] as const;
